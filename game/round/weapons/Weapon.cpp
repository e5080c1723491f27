#include "game/round/weapons/Weapon.h"

#include "engine/Pointer.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/CameraShake.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/ExpireInterface.h"
#include "game/round/weapons/Powerup.h"
#include "game/round/weapons/Trajectory.h"
#include "game/round/weapons/WeaponAbilityChargeDisplay.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(Weapon);
COMPONENT(WeaponAnimator);
COMPONENT(DelayWeaponDestroy);

namespace {
constexpr float kShakeSeconds = 0.1f, kShakeMagnitude = 0.1f;
constexpr float kSwitchSeconds = 0.1f;

/// The way from one angle to another, at most so many degrees of it.
float TurnTowards(float from, float to, float most) { return from + std::clamp(AngleBetween(from, to), -most, most); }
}  // namespace

// --- coming

void Weapon::OnCreated() {
    ammunition = object->Find<Ammunition>();
    GameManager::onGameOver.Add(this, &Weapon::OnGameOver);
    RefreshOrientation();
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            if (!willRemoveWeapon) OnRollInCompleted();
        },
        RollSeconds());
}

/// On the right side it stands upside down, so that its top stays up.
void Weapon::RefreshOrientation() {
    if (appliedOrientation == GameManager::orientation) return;
    appliedOrientation = GameManager::orientation;
    object->SetScale({object->Scale().x, -object->Scale().y});
    ResetRotation();
}

float Weapon::RollSeconds() const { return animator ? animator->Length(rollInAnimation) / 3 : 0; }

void Weapon::Initialize(Ref<WeaponCustomization> customization, int sandboxLevel) {
    weaponCustomization = customization;
    Ref<WeaponLevelable> levels = customization->GetWeaponData()->GetWeaponLevelable();
    stats = levels->GetLevelData(GameManager::IsInSandbox() ? sandboxLevel : levels->GetCurrentLevel()).stats;
    if (ammunition) ammunition->Fill(stats);
    SetUpAbility();
}

void Weapon::SetUpAbility() {
    Ref<WeaponData> data = weaponCustomization->GetWeaponData();
    bool allowed = GameManager::ActiveGamemode != Gamemode::Challenge && !GameManager::IsInComboMode();
    if (!allowed || !data->HasWeaponAbility() || !(data->IsAbilityUnlocked() || GameManager::IsInSandbox())) return;
    abilityHandler = object->Find<WeaponAbilityHandler>();
    if (!abilityHandler) abilityHandler = object->Add<WeaponAbilityHandler>();
    Ref<WeaponAbilityLevelable> levels = data->GetWeaponAbilityLevelable();
    abilityHandler->SetAbility(
        *data->AbilityType(),
        (GameManager::IsInSandbox() ? levels->GetMaxLevelData() : levels->GetCurrentLevelData()).stats);
    if (!abilityChargeDisplayTemplate) return;
    chargeDisplay = Instantiate(abilityChargeDisplayTemplate)->Find<WeaponAbilityChargeDisplay>();
}

void Weapon::OnStarted() {
    fireRate = stats.FireRate();
    inputHandler = object->Find<WeaponInputHandler>();
    if (!inputHandler) inputHandler = object->Add<WeaponInputHandler>();
    inputHandler->SetWeapon(this, [this] { return Active(); });
    RegisterAllInputs();
    OnAfterInputSetup.Raise();
}

// --- input

bool Weapon::Active() const { return isActiveWeapon && !Pointer::HoldsControl() && GameManager::IsPlaying(); }

void Weapon::RegisterAllInputs() {
    RegisterRotation();
    if (WorksWhileHeld()) {
        inputHandler->OnDragStateChanged.Add(this, &Weapon::InputHandler_OnDragStateChanged);
    } else {
        inputHandler->OnAimAction.Add(this, &Weapon::InputHandler_OnAimAction);
        RegisterFire();
    }
}
void Weapon::DeregisterAllInputs() {
    inputHandler->OnDragStateChanged.Remove(this, &Weapon::InputHandler_OnDragStateChanged);
    inputHandler->OnAimAction.Remove(this, &Weapon::InputHandler_OnAimAction);
    DeregisterRotation();
    DeregisterFire();
}
void Weapon::RegisterRotation() {
    inputHandler->OnAimRotationChanged.Add(this, &Weapon::InputHandler_OnAimRotationChanged);
}
void Weapon::DeregisterRotation() {
    inputHandler->OnAimRotationChanged.Remove(this, &Weapon::InputHandler_OnAimRotationChanged);
}
void Weapon::RegisterFire() { inputHandler->OnFire.Add(this, &Weapon::InputHandler_OnFire); }
void Weapon::DeregisterFire() { inputHandler->OnFire.Remove(this, &Weapon::InputHandler_OnFire); }

void Weapon::InputHandler_OnAimAction(bool aiming) { aiming ? StartAim() : ResetAimWithoutShot(); }

void Weapon::InputHandler_OnDragStateChanged(bool dragging) {
    if (dragging) {
        StartRunning();
    } else if (!AutoFireEnabled()) {
        StopRunning();
    }
}

void Weapon::StartAim() {
    if (animator) {
        animator->SetTrigger("reload");
        animator->SetBool("aiming", true);
    }
    onStartAim.Raise();
}

void Weapon::ResetAimWithoutShot() {
    if (animator) animator->SetBool("aiming", false);
    onStopAim.Raise();
    canShoot = true;
}

void Weapon::InputHandler_OnAimRotationChanged(float angle) {
    if (Ref<Trajectory> line = object->Find<Trajectory>()) line->SetEnabled(!lockRotationEnabled);
    if (!lockRotationEnabled) SetRotation(angle);
}

void Weapon::OnGameOver() {
    if (inputHandler) inputHandler->ResetAim();
}

// --- turning

void Weapon::SetRotation(float angle) {
    rotateOnAim->SetAngle(TurnTowards(rotateOnAim->Angle(), angle, WeaponManager::rotationSpeed * Clock::Delta()));
}

float Weapon::RotateAt(Vec2 point, float speedMultiplier) {
    float target = (point - shotPoint->Position()).Angle();
    float missing = AngleBetween(shotPoint->Angle(), target);
    float turn = TurnTowards(0, missing, WeaponManager::rotationSpeed * speedMultiplier * Clock::Delta());
    rotateOnAim->SetAngle(rotateOnAim->Angle() + turn);
    return std::abs(missing - turn);
}

void Weapon::ResetRotation() {
    object->SetLocalAngle(GameManager::orientation == GameManager::Orientation::Right ? 180 : 0);
}

// --- shots

bool Weapon::CanShoot() const { return canShoot && ammunition->HasAmmo(); }

void Weapon::FireShot() {
    WillShoot();
    TriggerShotEffects();
    onShotFired.Raise();
    onStopAim.Raise();
    WeaponManager::ShotFired();
    canShoot = false;
    cadence.Stop();  // that of a shot whose aim has ended early
    cadence = ExtensionMethods::CallAfterDelay(this, [this] { canShoot = true; }, fireRate);
}

void Weapon::TriggerShotEffects() {
    if (animator) {
        animator->SetTrigger("shoot");
        animator->ResetTrigger("reload");
    }
    if (CameraShake::Instance()) CameraShake::Instance()->TriggerShake(kShakeSeconds, kShakeMagnitude);
}

// --- moving and going

void Weapon::SwitchOrientation() {
    isActiveWeapon = false;
    MoveTo(object, {-object->Position().x, object->Position().y}, kSwitchSeconds)
        .With(Ease::OutBounce)
        .Then(For(this, [this] { isActiveWeapon = !willRemoveWeapon; }));
    ExtensionMethods::CallAfterDelay(this, [this] { RefreshOrientation(); }, kSwitchSeconds / 2);
}

void Weapon::SetComboMode() {
    if (bulletInterface && bulletInterface->Find<ExpireInterface>()) Destroy(bulletInterface);
}

// --- free play

void Weapon::SetPlaygroundMode() {
    if (ammunition) ammunition->SetInfiniteAmmo();
    if (bulletInterface) Destroy(bulletInterface);
    if (Ref<Powerup> powerup = object->Find<Powerup>()) powerup->SetEnabled(false);
}

void Weapon::SetAutoFireEnabled(bool enabled) {
    if (enabled == AutoFireEnabled()) return;
    if (enabled) {
        autoFire = AutoFire();
    } else {
        autoFire.Stop();
        if (!inputHandler || !inputHandler->Dragging()) StopRunning();
    }
}

Routine Weapon::AutoFire() {
    while (true) {
        co_await Until([this] { return Active() && canShoot && inputHandler->IsActiveAndEnabled(); });
        StartAutoFire();
        co_await Seconds(fireRate);
    }
}

void Weapon::WillRemoveWeapon() {
    isActiveWeapon = false;
    willRemoveWeapon = true;
}

void Weapon::RemoveWeapon() {
    isActiveWeapon = false;
    willRemoveWeapon = true;
    if (animator) animator->SetBool("roll_out", true);
    ExtensionMethods::CallAfterDelay(
        this, [this] { WeaponManager::Instance()->OnRemoveWeaponCompleted(object); }, RollSeconds());
    if (chargeDisplay) chargeDisplay->Destroy();
    onRemoveWeapon.Raise();
}

}  // namespace Zandrel
