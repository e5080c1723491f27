#pragma once

#include "engine/Controls.h"
#include "game/foundation/sound/SoundsUI.h"

namespace Zandrel {

/// A screen that opens over what is there and is closed again. It says which balances it wants to see above it.
class UIPopup : public Component {
public:
    struct SoundData {
        Ref<Sound> sound;
        float volume = 0.6f;
        RECORD_FIELDS(SoundData, sound, volume)
    };

    Event<> onPopupDestroyed;
    virtual void Close();
    void ForceNoCloseSound() { playCloseSound = false; }
    /// Counts something, and can be closed only then: not while the game is paused.
    virtual bool CountsUp() const { return false; }
    /// While it is the top one, nothing below it can be made out.
    virtual bool BlursWhatIsBelow() const { return true; }

    // --- what stands above it while it is the top one
    virtual bool ShowAdditionalOverlays() const { return true; }
    virtual bool ShowGoldDisplay() const { return false; }
    virtual bool ShowAbilityTokens() const { return false; }
    virtual bool ShowEvolutionTokens() const { return false; }
    virtual bool ShowMultiplierDisplay() const { return false; }
    virtual bool ShowLevelDisplay() const { return false; }
    virtual bool ShowSpecialLevelDisplay() const { return false; }
    virtual bool ShowShopButton() const { return true; }
    virtual bool ShowMultiplierMoreButton() const { return false; }
    virtual bool ShowRespawnKeysDisplay() const { return false; }
    virtual bool PlaceInsideSafearea() const { return false; }

protected:
    /// Lets it be heard; who overrides it calls it first.
    void OnCreated() override;
    void InvokePopupDestroyed() { onPopupDestroyed.Raise(); }

private:
    bool playPopupSound = true, playCloseSound = true;
    std::vector<SoundData> additionalSoundsToPlay;
    EDITOR_FIELDS(UIPopup, Component, playPopupSound, playCloseSound, additionalSoundsToPlay)
    OPERATIONS(Close)
};

/// One that offers something, and tells who opened it when the player has got it.
class OfferPopup : public UIPopup {
public:
    Callback<> successfullCloseCallback;
    void NotifyOnSuccess(Callback<> callback) { successfullCloseCallback = callback; }
};

}  // namespace Zandrel
