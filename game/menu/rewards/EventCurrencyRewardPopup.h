#pragma once

#include "engine/Particles.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/menu/rewards/CurrencyDisplay.h"

namespace Zandrel {

/// Shows coins of the running event on their way to their balance. Who opens it has paid them already.
class EventCurrencyRewardPopup : public UIPopup {
public:
    Event<> OnPopupCompleted;
    Ref<EventCurrencyRewardPopup> Initialize();
    Ref<EventCurrencyRewardPopup> SetEventCurrency(int amount, int startCount);
    bool CountsUp() const override { return true; }

protected:
    void OnDisposed() override;

private:
    void ShowLookOfEvent();
    void PopupCompleted();

    std::vector<Ref<Sound>> rewardSounds;
    Ref<Sound> countSoundEffect, countCompletedSoundEffect, sparklingSound;
    Ref<Particles> eventCurrencyParticles;
    Ref<Object> eventCurrencyReward;
    Ref<Label> eventCurrencyLabel;
    Ref<Image> eventCurrencyRewardBadge;
    std::vector<Ref<Image>> eventCurrencyIcons;
    Ref<EventCurrencyDisplay> eventCurrencyDisplay;
    Ref<Label> eventCurrencyDisplayValueText;
    float delayAfterCompletion = 1, countDuration = 1, countSoundInterval = 0.08f, singleElementYPos = 0;
    Ref<Particles> energySpread;
    Ref<Object> glow;
    Ref<Particles> stars;
    Ref<Object> particleAttractorTemplate;
    EDITOR_FIELDS(EventCurrencyRewardPopup, UIPopup, rewardSounds, countSoundEffect, countCompletedSoundEffect,
                  sparklingSound, eventCurrencyParticles, eventCurrencyReward, eventCurrencyLabel,
                  eventCurrencyRewardBadge, eventCurrencyIcons, eventCurrencyDisplay, eventCurrencyDisplayValueText,
                  delayAfterCompletion, countDuration, countSoundInterval, singleElementYPos, energySpread, glow, stars,
                  particleAttractorTemplate)
    AudioPlaybackHandle sparklingLoopHandle;
    bool popupCompleted = false;
};

}  // namespace Zandrel
