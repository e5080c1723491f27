#include "game/menu/rewards/EventCurrencyRewardPopup.h"

#include "game/collection/balances/TokenManagers.h"
#include "game/collection/goals/LimitedEventManager.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/widgets/FlyTo.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(EventCurrencyRewardPopup);

Ref<EventCurrencyRewardPopup> EventCurrencyRewardPopup::Initialize() {
    eventCurrencyReward->SetLocalPosition({eventCurrencyReward->LocalPosition().x, singleElementYPos});
    Sounds()->PlayAudioClips(rewardSounds);
    sparklingLoopHandle = Sounds()->LoopAudioClip(sparklingSound);
    return this;
}
void EventCurrencyRewardPopup::OnDisposed() {
    if (Sounds()) sparklingLoopHandle = Sounds()->RemoveAndInvalidate(sparklingLoopHandle);
}

Ref<EventCurrencyRewardPopup> EventCurrencyRewardPopup::SetEventCurrency(int amount, int startCount) {
    constexpr float kPunch = 0.4f;
    ShowLookOfEvent();
    eventCurrencyDisplay->FreezeDisplay(EventCurrencyManager::Instance()->Value() - amount, this);
    ExtensionMethods::InvokeActionLoop(
        this, countSoundInterval, [this] { Sounds()->PlayAudioClip(countSoundEffect); }, countDuration);
    ChangeValue(this, startCount, startCount + amount, countDuration, [this](int value) {
        Write(eventCurrencyLabel, "+" + ExtensionMethods::FormatWithSeparators(value));
    }).Then(For(this, [this] {
        PunchScale(eventCurrencyLabel->object, {kPunch, kPunch}, kPunch);
        Sounds()->PlayAudioClip(countCompletedSoundEffect);
    }));
    eventCurrencyDisplay->onCountCompleted.Add(this, &EventCurrencyRewardPopup::PopupCompleted);
    FlyTo(this, particleAttractorTemplate, eventCurrencyParticles, eventCurrencyDisplay->GetAttractionTarget(), [this] {
        eventCurrencyDisplay->PlayAttractionEffect();
        eventCurrencyDisplay->UnfreezeDisplay(this);
    });
    return this;
}

/// Each event has coins and colours of its own.
void EventCurrencyRewardPopup::ShowLookOfEvent() {
    Ref<LimitedEventData> event = LimitedEventManager::Instance()->ActiveEvent();
    if (!event) return;
    Colour colour = event->CurrencyAmountColor();
    for (Ref<Image> icon : eventCurrencyIcons) icon->picture = event->CurrencySprite();
    for (Ref<Label> label : {eventCurrencyLabel, eventCurrencyDisplayValueText}) label->SetColour(colour);
    if (event->RewardBadgeSprite()) eventCurrencyRewardBadge->picture = event->RewardBadgeSprite();
    if (!event->CurrencySpritesForAnimation().empty())
        eventCurrencyParticles->pictures = event->CurrencySpritesForAnimation();
    eventCurrencyParticles->size = {event->AnimationStartSize(), event->AnimationStartSize()};
    Assistant::SetParticleColor(energySpread, Colour{}, colour);
    Assistant::SetParticleColor(stars, Colour{}, colour);
    Assistant::SetGlowColor(glow, colour);
}

void EventCurrencyRewardPopup::PopupCompleted() {
    if (std::exchange(popupCompleted, true)) return;
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            OnPopupCompleted.Raise();
            Close();
        },
        delayAfterCompletion);
}

}  // namespace Zandrel
