#include "game/round/tutorial/TutorialOverlay.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/UIAnimatedPopup.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(TutorialOverlay);

void TutorialOverlay::OnCreated() {
    TutorialManager::onNextState.Add(this, &TutorialOverlay::OnNextState);
    TutorialManager::onShowHint.Add(this, &TutorialOverlay::ShowHint);
    TutorialManager::onAimFailed.Add(this, &TutorialOverlay::OnAimFailed);
    StateAimLeft();
    FitTextsToHands();
}

void TutorialOverlay::FitTextsToHands() {
    for (Ref<TextByTutorialInputMode> each : object->FindAllInChildren<TextByTutorialInputMode>(true)) {
        each->SetInputMode(TutorialManager::InputMode);
    }
}

// --- steps of the lesson

void TutorialOverlay::OnNextState(State state) {
    RemoveTapTutorial();
    FitTextsToHands();
    switch (state) {
        case State::ShootLeft: return StateShootLeft();
        case State::ShootBoxLeft: return StateShootBoxLeft();
        case State::AimRight: return StateAimRight();
        case State::ShootBoxRight: return DismissHint();
        case State::BoxGameOver: return StateGameOverBox();
        case State::OrientationSetup: DismissText(gameOverBoxText); return DismissHint();
        default: return;
    }
}

void TutorialOverlay::StateAimLeft() {
    ShowText(aimText, textAnimationDelay);
    CreateAimIndicator();
}

void TutorialOverlay::StateShootLeft() {
    activeAimIndicator->onCompleted.Remove(TutorialManager::Instance().Get(), &TutorialManager::NextState);
    DismissText(aimText);
    ShowText(shootText, textAnimationDelay);
    ShowTapTutorial();
}

void TutorialOverlay::StateShootBoxLeft() {
    DismissText(shootText);
    ShowText(shootBoxText, textAnimationDelay);
    RemoveAimIndicator();
}

void TutorialOverlay::StateAimRight() {
    DismissFirstShown({shootBoxText, aimText});
    textBefore = {};
    ShowText(shootRightText, textAnimationDelay);
    RemoveAimIndicator();
    CreateAimIndicator();
}

void TutorialOverlay::StateGameOverBox() {
    RemoveAimIndicator();
    DismissFirstShown({shootBoxText, shootRightText, aimText});
    DismissHint();
    preventShooting = false;
    ShowText(gameOverBoxText, textAnimationDelay);
}

// --- what goes wrong

void TutorialOverlay::ShowHint(State state) {
    if (state == State::BoxGameOver && !hintText->object->IsActive()) hintText->ShowHint(gameOverBoxHintL);
}
void TutorialOverlay::DismissHint() {
    if (hintText->object->IsActive()) hintText->DismissHint();
}

/// He has to aim again before he may shoot.
void TutorialOverlay::OnAimFailed(State state) {
    if (activeAimIndicator && !activeAimIndicator->Completed()) return;
    if (state != State::ShootLeft && state != State::ShootBoxLeft && state != State::ShootBoxRight) return;
    preventShooting = true;
    textBefore = {};
    if (shootBoxText->object->IsActive() || shootRightText->object->IsActive()) {
        textBefore = shootBoxText;
        DismissFirstShown({shootBoxText, shootRightText});
    } else if (shootText->object->IsActive()) {
        textBefore = shootText;
        DismissText(shootText);
    }
    if (activeTapTutorial) activeTapTutorial->object->SetActive(false);
    ShowText(aimText, 0);
    if (!activeAimIndicator || activeAimIndicator->Destroying()) CreateAimIndicator();
}

void TutorialOverlay::AimIndicatorCompleted() {
    preventShooting = false;
    DismissText(aimText);
    if (textBefore) ShowText(textBefore, 0);
    State state = TutorialManager::Instance()->CurrentState();
    bool boxes = state == State::ShootBoxLeft || state == State::ShootBoxRight;
    if (boxes || state == State::ShootLeft) Sounds()->PlayAudioClip(completedSoundEffect);
    ShowTapTutorial();
    if (!boxes) return;
    Ref<Weapon> weapon = WeaponManager::Instance()->ActiveWeapon();
    weapon->onShotFired.Remove(this, &TutorialOverlay::ResetIndicators);
    weapon->onShotFired.Add(this, &TutorialOverlay::ResetIndicators);
}

void TutorialOverlay::ResetIndicators() {
    WeaponManager::Instance()->ActiveWeapon()->onShotFired.Remove(this, &TutorialOverlay::ResetIndicators);
    RemoveTapTutorial();
    RemoveAimIndicator();
}

// --- texts

void TutorialOverlay::ShowText(Ref<Label> label, float delay) {
    showTextDelayedRoutine.Stop();
    activeTextScaleTween.Complete();
    label->object->SetActive(true);
    label->object->SetScale(0);
    showTextDelayedRoutine = ExtensionMethods::CallAfterDelay(
        this,
        [this, label] {
            activeTextScaleTween = ScaleTo(label->object, {1, 1}, textAnimationDuration);
            AnimatedPopupManager::Ease(activeTextScaleTween).Then(For(this, [this, label] {
                activeTextMoveTween = Pulse(label->object);
            }));
        },
        delay);
}

void TutorialOverlay::DismissText(Ref<Label> label) {
    constexpr float kShareOfComing = 0.2f;
    if (!label->object->IsActive()) return;
    activeTextScaleTween.Complete();
    activeTextMoveTween.Kill();
    activeTextScaleTween =
        ScaleTo(label->object, {0, 0}, textAnimationDuration * kShareOfComing).Then(For(this, [label] {
            label->object->SetActive(false);
        }));
}

void TutorialOverlay::DismissFirstShown(std::initializer_list<Ref<Label>> labels) {
    for (Ref<Label> each : labels) {
        if (each->object->IsActive()) return DismissText(each);
    }
}

// --- fingers

/// On the side of the weapon. Where aiming is the step itself, a full ring leads to the next one.
void TutorialOverlay::CreateAimIndicator() {
    State step = TutorialManager::Instance()->CurrentState();
    activeAimIndicator =
        Instantiate(aimIndicatorTemplate, object)
            ->Initialize(step < State::AimRight ? State::AimLeft : State::AimRight,
                         step == State::AimLeft ? minAimTimeLong : minAimTimeShort, step == State::AimRight);
    activeAimIndicator->SetInputMode(TutorialManager::InputMode);
    if (step == State::AimLeft || step == State::AimRight)
        activeAimIndicator->onCompleted.Add(TutorialManager::Instance(), &TutorialManager::NextState);
    activeAimIndicator->onCompleted.Add(this, &TutorialOverlay::AimIndicatorCompleted);
}

void TutorialOverlay::RemoveAimIndicator() {
    if (!activeAimIndicator) return;
    activeAimIndicator->onCompleted.Clear();
    activeAimIndicator->DestroyAfterParticleCompleted();
}

/// On the other half of the screen than the finger that aims.
void TutorialOverlay::ShowTapTutorial() {
    if (!activeTapTutorial) activeTapTutorial = Instantiate(tapTutorialTemplate, object);
    activeTapTutorial->object->SetActive(true);
    activeTapTutorial->SetInputMode(TutorialManager::InputMode);
    activeTapTutorial->SetMode(TapTutorial::Mode::Tap);
    bool aimsLeft = activeAimIndicator->object->Position().x <= 0;
    activeTapTutorial->object->SetPosition((aimsLeft ? tapTutorialPositionRight : tapTutorialPositionLeft)->Position());
    aimsLeft ? activeTapTutorial->Right() : activeTapTutorial->Left();
}

void TutorialOverlay::RemoveTapTutorial() {
    if (activeTapTutorial) Destroy(Ref<Object>(activeTapTutorial->object));
    activeTapTutorial = {};
}

}  // namespace Zandrel
