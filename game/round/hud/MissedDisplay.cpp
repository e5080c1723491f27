#include "game/round/hud/MissedDisplay.h"

#include "game/foundation/CLogger.h"
#include "game/round/GameManager.h"
#include "game/round/LivesManager.h"
#include "game/round/Popup.h"
#include "game/round/weapons/PowerupManager.h"

namespace Zandrel {

COMPONENT(MissedDisplayIndicator);
COMPONENT(MissedDisplay);
COMPONENT(MissedPopupAnimator);

// --- one life

void MissedDisplayIndicator::OnActivated() {
    constexpr float kFade = 0.4f, kGrow = 0.5f;
    OnDeactivated();
    Ref<Image> image = object->Find<Image>();
    image->colour.a = 0;
    object->SetScale(0.0f);
    running.push_back(
        ChangeValue(image, 0.0f, 1.0f, kFade, [image](float a) { image->colour.a = a; }).After(entranceDelay));
    running.push_back(ScaleTo(object, {1, 1}, kGrow).With(Ease::OutBack).After(entranceDelay));
}

void MissedDisplayIndicator::OnDeactivated() {
    for (Tween& each : running) each.Kill();
    running.clear();
    object->SetLocalAngle(0);
}

void MissedDisplayIndicator::PlayShake() {
    constexpr float kRedden = 0.5f, kTurn = 0.2f;
    constexpr Colour kRed{1, 0, 0};
    Ref<Image> image = object->Find<Image>();
    // It may still be fading in.
    running.push_back(ChangeValue(image, image->colour, kRed, kRedden,
                                  [image](Colour c) { image->colour = c.WithAlpha(image->colour.a); }));
    float start = 0;
    for (float angle : {15.0f, -15.0f, 15.0f, -15.0f, 0.0f}) {
        running.push_back(TurnTo(object, angle, kTurn).With(Ease::InOutSine).After(start));
        start += kTurn;
    }
}

// --- the lives of the round

void MissedDisplay::OnCreated() {
    LivesManager::onLiveRemoved.Add(this, &MissedDisplay::OnLiveRemoved);
    LivesManager::onLivesReset.Add(this, &MissedDisplay::StartSetupRoutine);
    LivesManager::onLivesUpdated.Add(this, &MissedDisplay::StartSetupRoutine);
}

/// A hidden display gets its marks, too.
void MissedDisplay::StartSetupRoutine() {
    if (!LivesManager::Instance()) return;
    if (IsActiveAndEnabled()) return SetUpIndicators(*this);
    CLogger::LogWarning("MissedDisplay is inactive, its set-up runs on the GameManager");
    SetUpIndicators(*GameManager::Instance());
}

void MissedDisplay::SetUpIndicators(Component& host) {
    constexpr float kApart = 0.1f;  // seconds
    RemoveIndicators();
    for (int i = 0; i < LivesManager::Instance()->CurrentLives(); i++) {
        Ref<Object> life = World::Instantiate(indicatorReference, indicatorParent);
        life->SetActive(false);
        indicators.push_back(life);
        After(&host, kApart * static_cast<float>(i + 1), [life] {
            if (life) life->SetActive(true);
        });
    }
}

void MissedDisplay::RemoveIndicators() {
    for (Ref<Object> life : std::exchange(indicators, {})) Destroy(life);
}

void MissedDisplay::OnLiveRemoved() {
    if (PowerupManager::IsPowerupActive() && !GameManager::IsInComboMode()) return;
    Ref<LivesManager> lives = LivesManager::Instance();
    auto lost = static_cast<size_t>(std::max(0, lives->CurrentLivesLimit() - lives->CurrentLives() - 1));
    if (lost < indicators.size() && indicators[lost]) indicators[lost]->Find<MissedDisplayIndicator>()->PlayShake();
}

void MissedPopupAnimator::Peak() { popup->Peak(); }
void MissedPopupAnimator::AnimationCompleted() { popup->AnimationCompleted(); }

}  // namespace Zandrel
