#include "game/collection/BoxTypes.h"
#include "game/round/CameraZoom.h"
#include "game/round/SlowmotionManager.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponAbility.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

namespace {
constexpr float kBiggerBoxes = 1.5f;
constexpr float kZoomSeconds = 0.1f, kNearer = 0.5f;
}  // namespace

/// Larger boxes, easier to hit.
class BiggerBoxesAbility : public WeaponAbility {
protected:
    void OnActivate() override { BoxSpawnManager::Instance()->WantedBoxSize.Add(this, kBiggerBoxes); }
    void OnDeactivate() override {
        if (BoxSpawnManager::Instance()) BoxSpawnManager::Instance()->WantedBoxSize.Remove(this);
    }

private:
    EDITOR_FIELDS(BiggerBoxesAbility, WeaponAbility)
};
COMPONENT(BiggerBoxesAbility);

/// While the player aims, boxes are slow and near. None has armour.
class SlowMotionAbility : public WeaponAbility {
public:
    std::vector<BoxType> PreventBoxes() const override { return {BoxType::GameOver, BoxType::Teleport}; }
    void OnFrameWhenActive() override { SetBetterAim(weapon->InputHandler()->IsAiming() && weapon->CanShoot()); }

protected:
    void OnActivate() override { BoxSpawnManager::Instance()->WantedArmoredBoxChance.Add(this, 0); }
    void OnDeactivate() override {
        if (BoxSpawnManager::Instance()) BoxSpawnManager::Instance()->WantedArmoredBoxChance.Remove(this);
        SetBetterAim(false);
    }

private:
    void SetBetterAim(bool on) {
        Ref<CameraZoom> zoom = CameraZoom::Instance();
        if (std::exchange(betterAim, on) == on || !zoom) return;
        if (on) {
            SlowmotionManager::Instance()->StartSlowmotionInfinite();
            zoom->Zoom(zoom->InitialCameraSize() - kNearer, kZoomSeconds);
        } else {
            SlowmotionManager::Instance()->StopSlowmotion();
            zoom->ResetZoom(kZoomSeconds);
        }
    }
    EDITOR_FIELDS(SlowMotionAbility, WeaponAbility)
    bool betterAim = false;
};
COMPONENT(SlowMotionAbility);

/// Every box that is thrown is of one kind.
class SingleBoxAbility : public WeaponAbility {
protected:
    void OnActivate() override { BoxSpawnManager::Instance()->OnlyBox.Add(this, ThrownBox()); }
    void OnDeactivate() override {
        if (BoxSpawnManager::Instance()) BoxSpawnManager::Instance()->OnlyBox.Remove(this);
    }
    virtual BoxType ThrownBox() const = 0;

private:
    EDITOR_FIELDS(SingleBoxAbility, WeaponAbility)
};
COMPONENT(SingleBoxAbility);

class GoldRushAbility : public SingleBoxAbility {
    BoxType ThrownBox() const override { return BoxType::Gold; }
    EDITOR_FIELDS(GoldRushAbility, SingleBoxAbility)
};
COMPONENT(GoldRushAbility);

class ScoreRushAbility : public SingleBoxAbility {
    BoxType ThrownBox() const override { return BoxType::Score; }
    EDITOR_FIELDS(ScoreRushAbility, SingleBoxAbility)
};
COMPONENT(ScoreRushAbility);

}  // namespace Zandrel
