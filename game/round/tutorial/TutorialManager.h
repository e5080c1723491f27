#pragma once

#include "game/foundation/sound/SoundsManager.h"
#include "game/round/GameManager.h"
#include "game/round/Lesson.h"

namespace Zandrel {

class Box;
class BoxSpawner;
class OrientationSetupPopup;
class Popup;
class TutorialOverlay;
class Weapon;

/// The lesson before the very first round: to aim, to shoot, to hit a box from either side, to let a black one fall,
/// and to choose a side. The round begins when it is over.
class TutorialManager : public Singleton<TutorialManager>, public Lesson {
public:
    enum class TutorialState {
        None,
        AimLeft,
        ShootLeft,
        ShootBoxLeft,
        AimRight,
        ShootBoxRight,
        BoxGameOver,
        OrientationSetup
    };
    enum class TutorialInputMode { Touch, Mouse };

    static inline PerRun<TutorialInputMode> InputMode = TutorialInputMode::Touch;

    static inline StaticEvent<TutorialState> onNextState;
    static inline StaticEvent<TutorialState> onShowHint;   ///< a box was missed, or the black one hit
    static inline StaticEvent<TutorialState> onAimFailed;  ///< the player let go

    TutorialState CurrentState() const { return currentState; }
    void NextState();
    void AimFailed() { onAimFailed.Raise(currentState); }
    bool CanShoot() const;
    /// The player has chosen where to stand.
    void SetupCompleted(GameManager::Orientation orientation);

protected:
    void OnCreated() override;
    void OnDisposed() override;

private:
    void WillStartTutorialSoon();
    void SelectAimAndClick();
    void StartTutorial();
    void GateWeapon();
    void EndTutorial();
    void GameManager_onGameFaulty(const std::string&) { EndTutorial(); }
    void InputHandler_OnDragStateChanged(bool isDragging);
    void OnBoxDestroyed(Ref<Box> box);
    void BeginState();
    void ThrowRandomBox();
    void SwitchOrentation(bool playSound, float delay);

    Ref<OrientationSetupPopup> setupPopupTemplate;
    Ref<TutorialOverlay> tutorialOverlayTemplate;
    Ref<Popup> tutorialCompletedPopup;
    Ref<Object> canvasOverlay, ingameUI;
    Ref<BoxSpawner> spawner;
    float overlayDelay = 0, gameOverBoxGravity = -8;
    bool testTutorial = false;     ///< also when it has been completed
    bool preventTutorial = false;  ///< never
    Ref<Sound> switchOrientationSound, tutorialMusic, stageCompletedSound;
    std::vector<Ref<Box>> tutorialBoxes;
    Ref<Box> boxGameOver;
    EDITOR_FIELDS(TutorialManager, Singleton<TutorialManager>, setupPopupTemplate, tutorialOverlayTemplate,
                  tutorialCompletedPopup, canvasOverlay, ingameUI, spawner, overlayDelay, gameOverBoxGravity,
                  testTutorial, preventTutorial, switchOrientationSound, tutorialMusic, stageCompletedSound,
                  tutorialBoxes, boxGameOver)
    SHOWN(currentState)

    TutorialState currentState = TutorialState::None;
    Ref<TutorialOverlay> activeOverlay;
    AudioPlaybackHandle musicHandle;
    float initialGravity = 0;
    Ref<Weapon> activeWeapon;
};
ENUM_NAMES(TutorialManager::TutorialState, None, AimLeft, ShootLeft, ShootBoxLeft, AimRight, ShootBoxRight, BoxGameOver,
           OrientationSetup)

}  // namespace Zandrel
