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

/// While the player aims with this weapon, boxes are slow and near. It may be on a weapon from the start.
class BetterAim : public Component {
protected:
    void OnCreated() override { weapon = object->Find<Weapon>(); }
    void OnFrame() override {
        Switch(weapon->IsActiveWeapon() && weapon->InputHandler()->IsAiming() && weapon->CanShoot());
    }
    void OnDeactivated() override { Switch(false); }

private:
    void Switch(bool to) {
        Ref<CameraZoom> zoom = CameraZoom::Instance();
        if (std::exchange(on, to) == to || !zoom) return;
        if (on) {
            SlowmotionManager::Instance()->StartSlowmotionInfinite();
            zoom->Zoom(zoom->InitialCameraSize() - cameraSizeOffset, zoomSpeed);
        } else {
            SlowmotionManager::Instance()->StopSlowmotion();
            zoom->ResetZoom(zoomSpeed);
        }
    }

    float zoomSpeed = 0.1f;         // seconds
    float cameraSizeOffset = 0.5f;  // by how much less the camera shows
    EDITOR_FIELDS(BetterAim, Component, zoomSpeed, cameraSizeOffset)

    Ref<Weapon> weapon;
    bool on = false;
};
COMPONENT(BetterAim);

/// Boxes without armour, and time to aim at them.
class SlowMotionAbility : public WeaponAbility {
public:
    std::vector<BoxType> PreventBoxes() const override { return {BoxType::GameOver, BoxType::Teleport}; }

protected:
    void OnActivate() override {
        BoxSpawnManager::Instance()->WantedArmoredBoxChance.Add(this, 0);
        if (!weapon->object->Find<BetterAim>()) betterAim = weapon->object->Add<BetterAim>();
    }
    void OnDeactivate() override {
        if (BoxSpawnManager::Instance()) BoxSpawnManager::Instance()->WantedArmoredBoxChance.Remove(this);
        if (betterAim) Destroy(betterAim);
    }

private:
    EDITOR_FIELDS(SlowMotionAbility, WeaponAbility)
    Ref<BetterAim> betterAim;  // unless the weapon always has it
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
