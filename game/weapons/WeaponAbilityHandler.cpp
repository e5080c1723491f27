#include "game/weapons/WeaponAbilityHandler.h"

#include "game/round/BoxAvailability.h"
#include "game/round/SpecialBoxes.h"
#include "game/round/GameManager.h"
#include "game/screens/WeaponAbilityChargeDisplay.h"
#include "game/weapons/Weapon.h"

namespace Zandrel {

COMPONENT(WeaponAbility);
COMPONENT(WeaponAbilityHandler);

namespace {
constexpr float kBoxRemovalDelay = 0.1f;
}  // namespace

void WeaponAbility::Activate() {
    isActive = true;
    OnActivate();
}

void WeaponAbility::Deactivate() {
    if (std::exchange(isActive, false)) OnDeactivate();
}

// --- set-up

void WeaponAbilityHandler::Initialize() {
    GameManager::onGameStart.Add(Always([] { chargeBackup = 0; }));
}

void WeaponAbilityHandler::SetAbility(const Class& abilityType, const WeaponAbilityStats& abilityStats) {
    ability = object->Add(abilityType).As<WeaponAbility>();
    ability->LinkWeapon(object->Find<Weapon>());
    ability->Initialize();
    stats = &abilityStats;
}

void WeaponAbilityHandler::OnCreated() {
    BoxSpawnManager::onBoxDestroyed.Add(this, &WeaponAbilityHandler::OnBoxDestroyed);
}

void WeaponAbilityHandler::OnStarted() {
    abilityCharge = std::exchange(chargeBackup.Get(), 0);
    chargeDisplay = object->Find<Weapon>()->GetWeaponAbilityChargeDisplay();
    if (!chargeDisplay) return;
    chargeDisplay->SetToCharge();
    ShowCharge();
}

void WeaponAbilityHandler::OnDisposed() {
    if (abilityActive) DeactivateAbility();
    chargeBackup = abilityCharge;
}

// --- charging

void WeaponAbilityHandler::OnBoxDestroyed(Ref<Box> box) {
    bool counts = box->DestroyReason() == BoxDestroyReason::ProjectileCollision && box->Type() != BoxType::GameOver &&
                  box->Type() != BoxType::Powerup;
    if (counts && object->IsActiveInHierarchy()) IncreaseCharge(1);
}

void WeaponAbilityHandler::IncreaseCharge(int amount) {
    if (abilityActive) return;
    abilityCharge += amount;
    if (abilityCharge >= stats->RequiredCharge()) ActivateAbility();
    ShowCharge();
}

void WeaponAbilityHandler::ShowCharge() {
    if (!chargeDisplay) return;
    chargeDisplay->SetChargePercentage(static_cast<float>(abilityCharge) / static_cast<float>(stats->RequiredCharge()));
}

// --- running

void WeaponAbilityHandler::ActivateAbility() {
    abilityActive = IsAbilityActive = true;
    abilityCharge = 0;
    timeAbilityStarted = Clock::SinceSceneLoad();
    ability->Activate();
    if (chargeDisplay) chargeDisplay->SetToDischarge();

    Ref<BoxSpawnManager> boxes = BoxSpawnManager::Instance();
    boxes->PreventPowerUpSpawn = true;
    if (std::vector<BoxType> prevented = ability->PreventBoxes(); !prevented.empty() && boxes->GetBoxTimeoutManager()) {
        boxes->GetBoxTimeoutManager()->PreventBoxes(prevented);
    }
    // The power-up whose box goes now comes again.
    std::vector<Ref<Box>> powerups = boxes->GetBoxesInAirOfType(BoxType::Powerup);
    if (!powerups.empty() && boxes->GetPowerupBoxManager()) boxes->GetPowerupBoxManager()->ReducePowerUpIndex();
    for (Ref<Box> box : powerups) box->RemovePopupData(PopupType::Powerup);
    boxes->StartRemoveAllBoxes(kBoxRemovalDelay, BoxSpawnManager::Source::AbilityActivated);
    OnActionAbilityActivated.Raise();
}

void WeaponAbilityHandler::DeactivateAbility() {
    abilityActive = IsAbilityActive = false;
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

float WeaponAbilityHandler::RemainingShare() const {
    return Clamp01(1 - static_cast<float>(Clock::SinceSceneLoad() - timeAbilityStarted) / stats->Duration());
}

void WeaponAbilityHandler::OnFrame() {
    if (!abilityActive || GameManager::IsPaused) return;
    bool goesOn = GameManager::GameRunning && object->Find<Weapon>()->IsActiveWeapon() &&
                  Clock::SinceSceneLoad() <= timeAbilityStarted + static_cast<double>(stats->Duration());
    if (!goesOn) return DeactivateAbility();
    ability->OnFrameWhenActive();
    if (chargeDisplay) chargeDisplay->SetChargePercentage(RemainingShare());
}

}  // namespace Zandrel
