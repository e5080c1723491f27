#include "game/round/weapons/abilities/BoxAbilities.h"

#include "game/round/CameraZoom.h"
#include "game/round/SlowmotionManager.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(BiggerBoxesAbility);
COMPONENT(SlowMotionAbility);
COMPONENT(SingleBoxAbility);
COMPONENT(GoldRushAbility);
COMPONENT(ScoreRushAbility);

namespace {
constexpr float kBiggerBoxes = 1.5f;
constexpr float kZoomSeconds = 0.1f, kNearer = 0.5f;
}  // namespace

void BiggerBoxesAbility::OnActivate() { BoxSpawnManager::Instance()->WantedBoxSize.Add(this, kBiggerBoxes); }
void BiggerBoxesAbility::OnDeactivate() {
    if (BoxSpawnManager::Instance()) BoxSpawnManager::Instance()->WantedBoxSize.Remove(this);
}

void SlowMotionAbility::OnActivate() { BoxSpawnManager::Instance()->WantedArmoredBoxChance.Add(this, 0); }
void SlowMotionAbility::OnDeactivate() {
    if (BoxSpawnManager::Instance()) BoxSpawnManager::Instance()->WantedArmoredBoxChance.Remove(this);
    SetBetterAim(false);
}

void SlowMotionAbility::OnFrameWhenActive() { SetBetterAim(weapon->InputHandler()->IsAiming() && weapon->CanShoot()); }

void SlowMotionAbility::SetBetterAim(bool on) {
    Ref<CameraZoom> zoom = CameraZoom::Instance();
    if (std::exchange(betterAim, on) == on || !zoom) return;
    if (on) {
        SlowmotionManager::Instance()->StartSlowmotionInfinite();
        zoom->Zoom(zoom->InitialCameraSize() - kNearer, kZoomSeconds);
    } else {
        if (GameManager::IsPlaying()) SlowmotionManager::Instance()->StopSlowmotion();  // a lost round goes on slowly
        zoom->ResetZoom(kZoomSeconds);
    }
}

void SingleBoxAbility::OnActivate() { BoxSpawnManager::Instance()->OnlyBox.Add(this, ThrownBox()); }
void SingleBoxAbility::OnDeactivate() {
    if (BoxSpawnManager::Instance()) BoxSpawnManager::Instance()->OnlyBox.Remove(this);
}

}  // namespace Zandrel
