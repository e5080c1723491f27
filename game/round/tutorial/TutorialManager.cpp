#include "game/round/tutorial/TutorialManager.h"

#include "game/foundation/Analytics.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GravityManager.h"
#include "game/round/MusicManager.h"
#include "game/round/Popup.h"
#include "game/round/PopupManager.h"
#include "game/round/Statistics.h"
#include "game/round/boxes/Box.h"
#include "game/round/tutorial/OrientationSetupPopup.h"
#include "game/round/tutorial/TutorialOverlay.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(TutorialManager);

using ExtensionMethods::CallAfterDelay;
using Keys = DataManagerKeys;
using Orientation = GameManager::Orientation;

namespace {
constexpr float kMusicVolume = 0.1f, kMusicFadeIn = 3, kMusicFadeOut = 1;
constexpr float kSwitchDelay = 0.5f, kFirstBoxDelay = 2, kBoxDelay = 1, kSetupDelay = 0.5f;
constexpr float kRoundDelay = 1, kCompletedDelay = 0.1f;

TutorialManager::TutorialInputMode PresentInputMode() {
    return WeaponInputHandler::EnablePcControls() ? TutorialManager::TutorialInputMode::Mouse
                                                  : TutorialManager::TutorialInputMode::Touch;
}
}  // namespace

// --- begin

void TutorialManager::OnCreated() {
    Singleton::OnCreated();
    if ((!testTutorial && DataManager::LoadBool(Keys::TUTORIAL_COMPLETED)) || preventTutorial)
        return Destroy(Ref<Object>(object));
    GameManager::onGameFaulty.Add(this, &TutorialManager::GameManager_onGameFaulty);
    WillStartTutorialSoon();
    if (WeaponManager::Instance() && WeaponManager::Instance()->DefaultWeaponCustomization()) return StartTutorial();
    WeaponManager::OnDefaultWeaponCreated.Add(this, &TutorialManager::StartTutorial);
}

void TutorialManager::OnDisposed() { TutorialActiveOrWillBeActive = PreventInput = false; }

void TutorialManager::WillStartTutorialSoon() {
    TutorialActiveOrWillBeActive = true;
    if (ingameUI) ingameUI->SetActive(false);
    if (!MusicManager::muteMusic) {
        musicHandle = Sounds()->LoopAudioClip(tutorialMusic);
        musicHandle.SetVolume(0);
        Sounds()->TryFade(musicHandle, kMusicVolume, kMusicFadeIn);
    }
    GameManager::orientation = Orientation::Left;
    SelectAimAndClick();
}

/// The lesson teaches two fingers, so these stay selected.
void TutorialManager::SelectAimAndClick() {
    using Mode = WeaponInputHandler::WeaponControlMode;
    if (WeaponInputHandler::ControlMode != Mode::AimAndRelease) return;
    WeaponInputHandler::ControlMode = Mode::AimAndClick;
    DataManager::Save(static_cast<int>(Mode::AimAndClick), Keys::WEAPON_CONTROL_MODE);
    Ref<Weapon> weapon = WeaponManager::Instance() ? WeaponManager::Instance()->ActiveWeapon() : Ref<Weapon>();
    if (weapon && weapon->InputHandler()) weapon->InputHandler()->SetControlSystem(Mode::AimAndClick);
}

void TutorialManager::StartTutorial() {
    WeaponManager::OnDefaultWeaponCreated.Remove(this, &TutorialManager::StartTutorial);
    BoxSpawnManager::onBoxDestroyed.Add(this, &TutorialManager::OnBoxDestroyed);
    InputMode = PresentInputMode();
    CallAfterDelay(
        this,
        [this] {
            if (!TutorialActiveOrWillBeActive) return;  // over before it began
            currentState = TutorialState::AimLeft;
            activeOverlay = Instantiate(tutorialOverlayTemplate, canvasOverlay);
        },
        overlayDelay);
    for (int i = 0; i < 2; i++) Analytics::LogEvent("tutorial_begin");
    activeWeapon = WeaponManager::Instance()->ActiveWeapon();
    activeWeapon->OnAfterInputSetup.Add(this, &TutorialManager::GateWeapon);
}

void TutorialManager::GateWeapon() {
    activeWeapon->InputHandler()->OnDragStateChanged.Add(this, &TutorialManager::InputHandler_OnDragStateChanged);
    EventHelper::AllowBlocking(activeWeapon->InputHandler()->OnFire,
                               [manager = Ref<TutorialManager>(this)] { return !manager || manager->CanShoot(); });
}

// --- what the player does

bool TutorialManager::CanShoot() const {
    if (!TutorialActiveOrWillBeActive) return true;
    if (!activeOverlay || activeOverlay->PreventShooting()) return false;
    return currentState == TutorialState::ShootLeft || currentState == TutorialState::ShootBoxLeft ||
           currentState == TutorialState::ShootBoxRight || currentState == TutorialState::BoxGameOver;
}

void TutorialManager::InputHandler_OnDragStateChanged(bool isDragging) {
    if (isDragging) return;
    AimFailed();
    activeWeapon->InputHandler()->ResetAim();
}

void TutorialManager::OnBoxDestroyed(Ref<Box> box) {
    bool hit = box->DestroyReason() == BoxDestroyReason::ProjectileCollision;
    if (currentState == TutorialState::ShootBoxLeft || currentState == TutorialState::ShootBoxRight) {
        if (hit) return NextState();
        onShowHint.Raise(currentState);
        ThrowRandomBox();
    } else if (currentState == TutorialState::BoxGameOver) {
        if (!hit) return NextState();
        onShowHint.Raise(currentState);
        CallAfterDelay(this, [this] { spawner->ThrowBox(boxGameOver); }, kBoxDelay);
    }
}

void TutorialManager::ThrowRandomBox() { spawner->ThrowBox(ExtensionMethods::GetRandomElement(tutorialBoxes)); }

// --- its steps

void TutorialManager::NextState() {
    currentState = static_cast<TutorialState>(static_cast<int>(currentState) + 1);
    InputMode = PresentInputMode();  // by now he has used his hands
    onNextState.Raise(currentState);
    Analytics::LogCustomEvent("tutorial_stage_" + std::string(NameOf(currentState)),
                              {{"total_playtime_seconds", Statistics::TotalPlayTime()}});
    BeginState();
}

void TutorialManager::BeginState() {
    auto praise = [this] { Sounds()->PlayAudioClip(stageCompletedSound); };
    if (currentState != TutorialState::AimRight && currentState != TutorialState::OrientationSetup) praise();
    switch (currentState) {
        case TutorialState::ShootLeft: return activeWeapon->onShotFired.Add(this, &TutorialManager::NextState);
        case TutorialState::ShootBoxLeft:
            activeWeapon->onShotFired.Remove(this, &TutorialManager::NextState);
            CallAfterDelay(this, [this] { ThrowRandomBox(); }, kFirstBoxDelay);
            return;
        case TutorialState::AimRight:
            activeWeapon->InputHandler()->ResetAim();
            activeWeapon->OnTutorialResetAim();
            CallAfterDelay(this, praise, kSwitchDelay);
            return SwitchOrentation(true, kSwitchDelay);
        case TutorialState::ShootBoxRight: CallAfterDelay(this, [this] { ThrowRandomBox(); }, kBoxDelay); return;
        case TutorialState::BoxGameOver:
            initialGravity = GravityManagerBase::Instance()->Gravity();
            GravityManagerBase::Instance()->SetGravity(gameOverBoxGravity);
            CallAfterDelay(this, [this] { spawner->ThrowBox(boxGameOver); }, kBoxDelay);
            return;
        case TutorialState::OrientationSetup:
            GravityManagerBase::Instance()->SetGravity(initialGravity);
            PreventInput = true;
            activeWeapon->OnTutorialResetAim();
            CallAfterDelay(this, [this] { DisplayManager::Instance()->CreatePopup(setupPopupTemplate); }, kSetupDelay);
            return;
        default: return;
    }
}

void TutorialManager::SwitchOrentation(bool playSound, float delay) {
    GameManager::orientation = GameManager::orientation == Orientation::Left ? Orientation::Right : Orientation::Left;
    CallAfterDelay(
        this,
        [this, playSound] {
            WeaponManager::Instance()->SwitchOrentation();
            BoxSpawnManager::Instance()->SwitchOrientation();
            if (playSound) Sounds()->PlayAudioClip(switchOrientationSound);
        },
        delay);
}

// --- end

void TutorialManager::SetupCompleted(Orientation orientation) {
    if (orientation != GameManager::orientation) SwitchOrentation(true, kSwitchDelay);
    EndTutorial();
}

void TutorialManager::EndTutorial() {
    if (!TutorialActiveOrWillBeActive) return;
    PreventInput = TutorialActiveOrWillBeActive = false;
    if (activeOverlay) Destroy(Ref<Object>(activeOverlay->object));
    if (ingameUI) ingameUI->SetActive(true);
    BoxSpawnManager::onBoxDestroyed.Remove(this, &TutorialManager::OnBoxDestroyed);
    if (!GameManager::GameFaulty) {
        CallAfterDelay(this, [] { GameManager::Instance()->GameStart(); }, kRoundDelay);
        CallAfterDelay(
            this, [this] { PopupManager::Instance()->CreatePopup(tutorialCompletedPopup, {}); }, kCompletedDelay);
        DataManager::Save(GameManager::orientation == Orientation::Left, Keys::ORIENTATION_LEFT);
        DataManager::Save(true, Keys::TUTORIAL_COMPLETED);
        for (int i = 0; i < 2; i++) Analytics::LogEvent("tutorial_complete");
    }
    if (musicHandle.IsValid()) {
        Sounds()->TryFade(musicHandle, 0, kMusicFadeOut).Then(For(this, [this] {
            musicHandle = Sounds()->RemoveAndInvalidate(musicHandle);
        }));
    }
    if (!activeWeapon || !activeWeapon->InputHandler()) return;
    activeWeapon->InputHandler()->OnDragStateChanged.Remove(this, &TutorialManager::InputHandler_OnDragStateChanged);
}

}  // namespace Zandrel
