#include "game/round/boxes/Box.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponAbility.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

/// Three shots for one.
class BurstAbility : public WeaponAbility {
public:
    void OnFrameWhenActive() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void InputHandler_OnFire();
    EDITOR_FIELDS(BurstAbility, WeaponAbility)

    // An unfinished burst goes on when the ability runs again.
    int shotsToFire = 0;
    double timeNextShot = 0;
};
COMPONENT(BurstAbility);

/// The weapon aims and fires by itself, at one box in the air after the other, the newest first.
class AutoAimAbility : public WeaponAbility {
public:
    void OnFrameWhenActive() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void BoxSpawnManager_onWaveInitialized();
    void BulletManager_onProjectileMissed(bool resetCombo);
    bool ShootAtBox(Ref<Box> box);
    Vec2 CalculateAimOffset(Ref<Box> box) const;
    EDITOR_FIELDS(AutoAimAbility, WeaponAbility)

    double timeLastShot = 0;
    float destroyBoxesDelay = 0;
    int shootAtBoxIndex = 0;
};
COMPONENT(AutoAimAbility);

// --- bursts

namespace {
constexpr int kBurstBullets = 3;
constexpr double kBurstShotDelay = 0.05, kBurstDelay = 0.25;
}  // namespace

void BurstAbility::OnActivate() {
    weapon->InputHandler()->OnFire.Add(this, &BurstAbility::InputHandler_OnFire);
    weapon->DeregisterFire();
    Ref<Ammunition> ammunition = weapon->GetAmmunition();
    ammunition->AddBullet(std::max(0, kBurstBullets - ammunition->BulletAmmo()));
}

void BurstAbility::OnDeactivate() {
    weapon->InputHandler()->OnFire.Remove(this, &BurstAbility::InputHandler_OnFire);
    weapon->RegisterFire();
}

void BurstAbility::InputHandler_OnFire() {
    if (shotsToFire > 0) return;
    timeNextShot = std::max(timeNextShot, Clock::SinceSceneLoad());
    shotsToFire = kBurstBullets;
}

void BurstAbility::OnFrameWhenActive() {
    double now = Clock::SinceSceneLoad();
    if (shotsToFire <= 0 || now < timeNextShot) return;
    timeNextShot += kBurstShotDelay;
    weapon->ForceFireShot();
    if (shotsToFire > 1) weapon->GetAmmunition()->AddBullet(1);
    if (--shotsToFire == 0) timeNextShot = now + kBurstDelay;
}

// --- auto aim

namespace {
constexpr float kAimSpeed = 0.5f, kAimPrecision = 0.015f;
constexpr double kShotDelay = 0.05;
constexpr float kRoundDelay = 0.14f;  // before it begins with the newest box again
constexpr float kSpeedOfBeams = 1000;
}  // namespace

void AutoAimAbility::OnActivate() {
    weapon->DeregisterAllInputs();
    weapon->ForceAiming();
    BoxSpawnManager::onWaveInitialized.Add(this, &AutoAimAbility::BoxSpawnManager_onWaveInitialized);
    BulletManager::onProjectileMissed.Add(this, &AutoAimAbility::BulletManager_onProjectileMissed);
}

void AutoAimAbility::OnDeactivate() {
    weapon->RegisterAllInputs();
    weapon->ResetAimWithoutShot();
    BoxSpawnManager::onWaveInitialized.Remove(this, &AutoAimAbility::BoxSpawnManager_onWaveInitialized);
    BulletManager::onProjectileMissed.Remove(this, &AutoAimAbility::BulletManager_onProjectileMissed);
}

void AutoAimAbility::BoxSpawnManager_onWaveInitialized() {
    shootAtBoxIndex = 0;
    destroyBoxesDelay = kRoundDelay;
}

void AutoAimAbility::BulletManager_onProjectileMissed(bool) { weapon->GetAmmunition()->AddBullet(1); }

void AutoAimAbility::OnFrameWhenActive() {
    const std::vector<Ref<Box>>& boxes = BoxSpawnManager::Instance()->BoxesInAir();
    int count = static_cast<int>(boxes.size());
    if (destroyBoxesDelay > 0) {
        destroyBoxesDelay -= Clock::Delta();
        if (destroyBoxesDelay <= 0) shootAtBoxIndex = count - 1;
        return;
    }
    if (boxes.empty()) return;
    bool hasTarget = shootAtBoxIndex >= 0 && shootAtBoxIndex < count;
    if (!hasTarget || ShootAtBox(boxes[static_cast<size_t>(shootAtBoxIndex)])) shootAtBoxIndex--;
    if (shootAtBoxIndex < 0) destroyBoxesDelay = kRoundDelay;
}

/// False while it still turns.
bool AutoAimAbility::ShootAtBox(Ref<Box> box) {
    float missing = weapon->RotateAt(box->object->Position() + CalculateAimOffset(box), kAimSpeed);
    double now = Clock::SinceSceneLoad();
    if (missing >= kAimPrecision || now < timeLastShot + kShotDelay) return false;
    weapon->TryFireShot();
    timeLastShot = now;
    return true;
}

/// How far the box gets until the shot is there.
Vec2 AutoAimAbility::CalculateAimOffset(Ref<Box> box) const {
    float speed = weapon->GetBulletSpeed() == 0 ? kSpeedOfBeams : weapon->GetBulletSpeed();
    float distance = (box->object->Position() - weapon->ShotPoint()->Position()).Length();
    return box->GetVelocity() * (distance / speed);
}

}  // namespace Zandrel
