#pragma once

#include "game/foundation/popups/UIPopup.h"
#include "game/foundation/sound/EventSound.h"
#include "game/menu/rewards/LevelDisplay.h"

namespace Zandrel {

class LevelUpPopup;

/// Three taps open a level ticket: it brings the next level of a track at once.
class LevelSkipPopup : public UIPopup {
public:
    enum class EventSoundType { MoveIn, Flip1, MovedInCompleted, Open, Tap };
    /// By who opens it.
    void SetLevelManager(LevelTrack& track) { levelManager = &track; }
    bool ShowLevelDisplay() const override { return true; }
    bool ShowSpecialLevelDisplay() const override { return true; }
    bool ShowShopButton() const override { return false; }
    void Tap();
    void TryClose();

    // --- called by its animation
    void PlaySound(EventSoundType type);
    void MoveInCompleted();
    void ShowDescription();
    void Opened();
    void OpenCompleted() { ticketImage->object->SetActive(false); }

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnDisposed() override;

private:
    void Open();
    void OnXPAnimationCompleted();

    Ref<Object> description;
    Ref<Image> ticketImage;
    std::vector<Ref<Particles>> particlesOnOpen;
    Ref<Particles> xpParticles, specialXpParticles;
    Ref<Object> particleAttractorTemplate;
    Ref<LevelUpPopup> levelUpPopupTemplate;
    std::vector<EventSound<EventSoundType>> eventSounds;
    Ref<Sound> sparklingSound;
    EDITOR_FIELDS(LevelSkipPopup, UIPopup, description, ticketImage, particlesOnOpen, xpParticles, specialXpParticles,
                  particleAttractorTemplate, levelUpPopupTemplate, eventSounds, sparklingSound)
    OPERATIONS(Tap, TryClose, PlaySound, MoveInCompleted, ShowDescription, Opened, OpenCompleted)
    AudioPlaybackHandle sparklingLoopHandle;
    Ref<LevelDisplay> levelDisplay;
    Ref<LevelTrack> levelManager;
    float soundVolume = 0.1f;
    bool opened = false, moveInCompleted = false;
    int tapCounter = 0, playerLevelBefore = 0;
};
ENUM_NAMES(LevelSkipPopup::EventSoundType, MoveIn, Flip1, MovedInCompleted, Open, Tap)

}  // namespace Zandrel
