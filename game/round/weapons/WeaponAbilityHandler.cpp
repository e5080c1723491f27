#include "game/round/weapons/WeaponAbilityHandler.h"

#include "game/collection/BoxTypes.h"
#include "game/round/GameManager.h"
#include "game/round/Playground.h"
#include "game/round/boxes/BoxAvailability.h"
#include "game/round/boxes/SpecialBoxes.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponAbilityChargeDisplay.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(WeaponAbility);
COMPONENT(WeaponAbilityHandler);

std::vector<BoxType> WeaponAbility::PreventBoxes() const { return {BoxType::GameOver}; }

void WeaponAbility::Activate() {
    isActive = true;
    OnActivate();
}

void WeaponAbility::Deactivate() {
    if (std::exchange(isActive, false)) OnDeactivate();
}

// --- set-up

void WeaponAbilityHandler::SetAbility(const Class& abilityType, const WeaponAbilityStats& abilityStats) {
    ability = object->Add(abilityType).As<WeaponAbility>();
    ability->LinkWeapon(object->Find<Weapon>());
    ability->Initialize();
    stats = &abilityStats;
}

void WeaponAbilityHandler::OnCreated() {
    BoxSpawnManager::onBoxDestroyed.Add(this, &WeaponAbilityHandler::BoxSpawnManager_onBoxDestroyed);
}

void WeaponAbilityHandler::OnStarted() {
    if (!GameManager::IsInSandbox()) abilityCharge = std::exchange(WeaponManager::Instance()->ChargeInWaiting, 0);
    chargeDisplay = object->Find<Weapon>()->GetWeaponAbilityChargeDisplay();
    if (!chargeDisplay) return;
    abilityActive ? chargeDisplay->SetToDischarge() : chargeDisplay->SetToCharge();
    ShowCharge();
}

void WeaponAbilityHandler::OnDisposed() {
    if (isAbilityTransferred) return ability->Deactivate();
    if (abilityActive) DeactivateAbility();
    Ref<WeaponManager> round = WeaponManager::Instance();
    if (round && !GameManager::IsInSandbox()) round->ChargeInWaiting = abilityCharge;
}

// --- charging

void WeaponAbilityHandler::BoxSpawnManager_onBoxDestroyed(Ref<Box> box) {
    bool counts = box->DestroyReason() == BoxDestroyReason::ProjectileCollision && box->Type() != BoxType::GameOver &&
                  box->Type() != BoxType::Powerup;
    if (counts && object->IsActiveInHierarchy()) IncreaseCharge(1);
}

void WeaponAbilityHandler::IncreaseCharge(int amount) {
    if (abilityActive || !AbilityEnabled) return;
    abilityCharge += amount;
    if (static_cast<float>(abilityCharge) >= RequiredCharge() && CanRun()) ActivateAbility();
    ShowCharge();
}

void WeaponAbilityHandler::SetCharge(int charge) {
    abilityCharge = charge;
    ShowCharge();
}

float WeaponAbilityHandler::RequiredCharge() const {
    int chosen = GameManager::IsInSandbox() ? Playground::SandboxAbilityRequiredCharge.Get() : 0;
    return static_cast<float>(chosen > 0 ? chosen : stats->RequiredCharge());
}

void WeaponAbilityHandler::ShowCharge() {
    if (!chargeDisplay) return;
    float share = abilityActive ? RemainingShare() : static_cast<float>(abilityCharge) / RequiredCharge();
    chargeDisplay->SetChargePercentage(share);
}

// --- running

void WeaponAbilityHandler::Run(double since) {
    abilityActive = true;
    IsAbilityActive->Add(this);
    abilityCharge = 0;
    timeAbilityStarted = since;
    ability->Activate();
    if (chargeDisplay) chargeDisplay->SetToDischarge();
}

void WeaponAbilityHandler::ActivateAbility() {
    Run(Clock::SinceSceneLoad());
    Ref<BoxSpawnManager> boxes = BoxSpawnManager::Instance();
    boxes->PreventPowerUpSpawn = true;
    if (std::vector<BoxType> prevented = ability->PreventBoxes(); !prevented.empty() && boxes->GetBoxTimeoutManager()) {
        boxes->GetBoxTimeoutManager()->PreventBoxes(prevented);
    }
    // The power-up whose box goes now comes again.
    std::vector<Ref<Box>> powerups = boxes->GetBoxesInAirOfType(BoxType::Powerup);
    if (!powerups.empty() && boxes->GetPowerupBoxManager()) boxes->GetPowerupBoxManager()->ReducePowerUpIndex();
    for (Ref<Box> box : powerups) box->RemovePopupData(PopupType::Powerup);
    boxes->RemoveAllBoxes(BoxSpawnManager::Source::AbilityActivated);
    OnActionAbilityActivated.Raise();
}

void WeaponAbilityHandler::DeactivateAbility() {
    abilityActive = isAbilityTransferred = false;
    IsAbilityActive->Remove(this);
    joinedAbilityDuration = -1;
    abilityCharge = 0;
    ability->Deactivate();
    if (chargeDisplay) {
        chargeDisplay->SetToCharge();
        ShowCharge();
    }
    if (Ref<BoxSpawnManager> boxes = BoxSpawnManager::Instance()) {
        boxes->PreventPowerUpSpawn = false;
        if (boxes->GetBoxTimeoutManager()) boxes->GetBoxTimeoutManager()->ResetPreventBoxes();
    }
    OnActionAbilityDeActivated.Raise();
}

float WeaponAbilityHandler::Duration() const {
    if (!GameManager::IsInSandbox()) return stats->Duration();
    if (Playground::SandboxAbilityDuration > 0) return Playground::SandboxAbilityDuration;
    return joinedAbilityDuration > 0 ? joinedAbilityDuration : stats->Duration();
}

float WeaponAbilityHandler::RemainingShare() const {
    return Clamp01(1 - static_cast<float>(Clock::SinceSceneLoad() - timeAbilityStarted) / Duration());
}

/// Not in a weapon that comes or goes: it keeps a full charge until the next box.
bool WeaponAbilityHandler::CanRun() const {
    return GameManager::IsInSandbox() || (GameManager::GameRunning && object->Find<Weapon>()->IsActiveWeapon());
}

void WeaponAbilityHandler::OnFrame() {
    if (!abilityActive || GameManager::IsPaused) return;
    bool inTime = Clock::SinceSceneLoad() <= timeAbilityStarted + static_cast<double>(Duration());
    if (!AbilityEnabled || !inTime || !CanRun()) return DeactivateAbility();
    ability->OnFrameWhenActive();
    ShowCharge();
}

// --- taking over from another weapon

void WeaponAbilityHandler::JoinActiveAbility(Ref<WeaponAbilityHandler> existingHandler) {
    abilityToJoin = existingHandler;
    object->Find<Weapon>()->OnAfterInputSetup.Add(this, &WeaponAbilityHandler::Weapon_OnAfterInputSetup);
}

void WeaponAbilityHandler::Weapon_OnAfterInputSetup() {
    object->Find<Weapon>()->OnAfterInputSetup.Remove(this, &WeaponAbilityHandler::Weapon_OnAfterInputSetup);
    Ref<WeaponAbilityHandler> other = std::exchange(abilityToJoin, {});
    if (!other || !other->abilityActive || !AbilityEnabled || other->RemainingShare() <= 0) return;
    joinedAbilityDuration = other->Duration();
    Run(other->timeAbilityStarted);
    other->isAbilityTransferred = true;
}

}  // namespace Zandrel
