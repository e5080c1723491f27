#pragma once

#include "game/round/tutorial/TutorialAimIndicator.h"
#include "game/round/tutorial/TutorialHints.h"

namespace Zandrel {

/// What the player sees of the lesson: one text at a time, the ring around the finger that aims, and a hint where the
/// other one taps. It moves on with the states of the TutorialManager.
class TutorialOverlay : public Component {
public:
    /// The player has let go, and has to aim again first.
    bool PreventShooting() const { return preventShooting; }

protected:
    void OnCreated() override;

private:
    using State = TutorialManager::TutorialState;

    void OnNextState(State state);
    void FitTextsToHands();
    void StateAimLeft();
    void StateShootLeft();
    void StateShootBoxLeft();
    void StateAimRight();
    void StateGameOverBox();
    void ShowHint(State state);
    void OnAimFailed(State state);
    void AimIndicatorCompleted();
    void ResetIndicators();

    void ShowText(Ref<Label> label, float delay);
    void DismissText(Ref<Label> label);
    void DismissFirstShown(std::initializer_list<Ref<Label>> labels);
    void DismissHint();
    void CreateAimIndicator();
    void RemoveAimIndicator();
    void ShowTapTutorial();
    void RemoveTapTutorial();

    Ref<TutorialAimIndicator> aimIndicatorTemplate;
    float minAimTimeLong = 2, minAimTimeShort = 1;  // seconds
    Ref<TapTutorialWithNumber> tapTutorialTemplate;
    Ref<Object> tapTutorialPositionRight, tapTutorialPositionLeft;
    Ref<Label> aimText, shootText, shootBoxText, shootRightText, gameOverBoxText;
    Ref<TutorialHintText> hintText;
    LocalizedString gameOverBoxHintL;
    Ref<Sound> completedSoundEffect;
    float textAnimationDelay = 0, textAnimationDuration = 0.4f;
    EDITOR_FIELDS(TutorialOverlay, Component, aimIndicatorTemplate, minAimTimeLong, minAimTimeShort,
                  tapTutorialTemplate, tapTutorialPositionRight, tapTutorialPositionLeft, aimText, shootText,
                  shootBoxText, shootRightText, gameOverBoxText, hintText, gameOverBoxHintL, completedSoundEffect,
                  textAnimationDelay, textAnimationDuration)

    Ref<TutorialAimIndicator> activeAimIndicator;
    Ref<TapTutorialWithNumber> activeTapTutorial;
    bool preventShooting = false;
    Ref<Label> textBefore;  // comes back once the player aims again
    Tween activeTextScaleTween, activeTextMoveTween;
    Routine showTextDelayedRoutine;
};

}  // namespace Zandrel
