#include "game/round/sandbox/SandboxWeaponManager.h"

#include <fmt/format.h>

#include "game/collection/Database.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/CLogger.h"
#include "game/round/FaultyGameLabel.h"
#include "game/round/GameManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponAbilityChargeDisplay.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(SandboxWeaponManager);

// --- set-up

void SandboxWeaponManager::OnCreated() {
    WeaponManager::OnCreated();
    SandboxManager::OnNewWeaponCustomizationSelected.Add(this, &SandboxWeaponManager::OnNewWeaponCustomizationSelected);
    SandboxManager::OnWeaponSlotChanged.Add(this, &SandboxWeaponManager::SetWeaponSlotIndex);
    SandboxManager::OnWeaponUnequipped.Add(this, &SandboxWeaponManager::OnWeaponUnequipped);
}

void SandboxWeaponManager::OnStarted() {
    ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &SandboxWeaponManager::ApplyGameSceneSettings);
}

void SandboxWeaponManager::OnDisposed() {
    for (WeaponLoadManager::SpawnRequest& each : pendingSpawns) each.Cancel();
    WeaponManager::OnDisposed();
}

void SandboxWeaponManager::ApplyGameSceneSettings(Ref<GameSceneSettings> settings) {
    bool right = GameManager::orientation == GameManager::Orientation::Right;
    for (size_t i = 0; i < MAX_WEAPON_SLOTS; i++) {
        Vec2 place = settings->FourWeaponOriginPositions().at(i).Point();
        weaponOriginPoints[i] = {right ? -place.x : place.x, place.y};
        if (activeWeapons[i]) activeWeapons[i]->UpdateOriginPosition(weaponOriginPoints[i]);
    }
}

// --- selection

bool SandboxWeaponManager::SlotHasWeapon(int slot) const {
    return slot >= 0 && slot < MAX_WEAPON_SLOTS && SkinAt(slot);
}

Ref<WeaponData> SandboxWeaponManager::SelectedSandboxWeapon() const {
    Ref<WeaponCustomization> skin = SelectedSandboxWeaponCustomization();
    return skin ? skin->GetWeaponData() : Ref<WeaponData>();
}

void SandboxWeaponManager::SelectFirstNonEmptySlot() {
    currentSelectedSlotIndex = 0;
    while (currentSelectedSlotIndex < MAX_WEAPON_SLOTS && !SlotHasWeapon(currentSelectedSlotIndex)) {
        currentSelectedSlotIndex++;
    }
    currentSelectedSlotIndex %= MAX_WEAPON_SLOTS;
}

void SandboxWeaponManager::RestoreWeaponSlotSelection() {
    while (currentSelectedSlotIndex > 0 && !SlotHasWeapon(currentSelectedSlotIndex)) currentSelectedSlotIndex--;
}

// --- what a place holds

void SandboxWeaponManager::OnNewWeaponCustomizationSelected(Ref<WeaponCustomization> weapon) {
    auto slot = static_cast<size_t>(currentSelectedSlotIndex);
    if (WeaponCustomizations[slot] == weapon && activeWeapons[slot]) return;
    WeaponCustomizations[slot] = weapon;
    OnSlotChanged(currentSelectedSlotIndex);
}

void SandboxWeaponManager::WillSwitchWeapon(Ref<WeaponCustomization> weapon) {
    if (weapon) OnNewWeaponCustomizationSelected(weapon);
}

void SandboxWeaponManager::OnWeaponUnequipped(int slot) {
    WeaponCustomizations.at(static_cast<size_t>(slot)) = {};
    OnSlotChanged(slot);
}

void SandboxWeaponManager::SetSandboxWeaponLevel(int slot, int level) {
    if (slot < 0 || slot >= MAX_WEAPON_SLOTS) return;
    RestoreSandboxWeaponLevel(slot, level);
    OnSlotChanged(slot);
}

void SandboxWeaponManager::RestoreSandboxWeaponLevel(int slot, int level) {
    sandboxWeaponLevels.at(static_cast<size_t>(slot)) = std::max(level, 1);
}

Ref<WeaponCustomization> SandboxWeaponManager::FindSkin(const SandboxSettingsModel& settings, size_t slot) {
    if (slot >= settings.WeaponCustomizationIDs.size() || !settings.WeaponCustomizationIDs[slot]) return {};
    for (Ref<WeaponCustomization> each : Database::GetAllWeaponCustomizations()) {
        if (each->Id() == settings.WeaponCustomizationIDs[slot]) return each;
    }
    return {};
}

void SandboxWeaponManager::LoadWeaponLoadout(const SandboxSettingsModel& settings) {
    for (int slot = 0; slot < MAX_WEAPON_SLOTS; slot++) {
        auto i = static_cast<size_t>(slot);
        Ref<WeaponCustomization> skin = FindSkin(settings, i);
        if (skin && skin != WeaponCustomizations[i]) {
            currentSelectedSlotIndex = slot;
            SandboxManager::NotifyWeaponCustomizationSelected(skin);
        } else if (!skin && WeaponCustomizations[i]) {
            SandboxManager::NotifyWeaponUnequipped(slot);
        }
        if (i < settings.WeaponLevels.size() && settings.WeaponLevels[i] != sandboxWeaponLevels[i]) {
            SetSandboxWeaponLevel(slot, settings.WeaponLevels[i]);
        }
        if (i >= settings.WeaponAbilityEnabled.size()) continue;
        SetWeaponAbilityEnabled(slot, settings.WeaponAbilityEnabled[i]);
        CLogger::Log(fmt::format("Loaded slot {} AbilityEnabled = {}", slot,
                                 settings.WeaponAbilityEnabled[i] ? "True" : "False"));
    }
    SelectFirstNonEmptySlot();
    SandboxManager::NotifyWeaponSlotChanged(currentSelectedSlotIndex);
}

// --- switches

void SandboxWeaponManager::SetAutoFireEnabled(int slot, bool enabled) {
    AutoFireEnabledPerSlot->at(static_cast<size_t>(slot)) = enabled;
    if (Ref<Weapon> weapon = WeaponAt(slot)) weapon->SetAutoFireEnabled(enabled);
}

void SandboxWeaponManager::SetLockRotationEnabled(int slot, bool enabled) {
    LockRotationEnabledPerSlot->at(static_cast<size_t>(slot)) = enabled;
    if (Ref<Weapon> weapon = WeaponAt(slot)) weapon->SetLockRotationEnabled(enabled);
}

void SandboxWeaponManager::SetWeaponAbilityEnabled(int slot, bool enabled) {
    WeaponAbilityEnabledPerSlot->at(static_cast<size_t>(slot)) = enabled;
    ApplyAbilitySwitch(static_cast<size_t>(slot));
}

bool SandboxWeaponManager::IsAbilityEnabled(Ref<Weapon> weapon) const {
    auto place = std::find(activeWeapons.begin(), activeWeapons.end(), weapon);
    return place != activeWeapons.end() &&
           WeaponAbilityEnabledPerSlot->at(static_cast<size_t>(place - activeWeapons.begin()));
}

void SandboxWeaponManager::ApplyAbilitySwitch(size_t slot) const {
    if (!activeWeapons[slot]) return;
    bool enabled = WeaponAbilityEnabledPerSlot.Get()[slot];
    if (Ref<WeaponAbilityHandler> handler = activeWeapons[slot]->AbilityHandler()) handler->AbilityEnabled = enabled;
    Ref<WeaponAbilityChargeDisplay> display = activeWeapons[slot]->GetWeaponAbilityChargeDisplay();
    if (display) enabled ? display->Show() : display->Hide();
}

// --- live weapons

void SandboxWeaponManager::OnSlotChanged(int slot) {
    auto i = static_cast<size_t>(slot);
    pendingWeaponChanges[i] = isChoosingWeapon;
    if (isChoosingWeapon) return;
    switches[i].Stop();
    if (WeaponCustomizations[i]) {
        switches[i] = WillSwitchWeaponAtSlot(i);
    } else {
        RemoveWeaponFromSlot(i);
    }
}

void SandboxWeaponManager::EndChoosingWeapons() {
    if (!std::exchange(isChoosingWeapon, false)) return;
    ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    for (Ref<Weapon> weapon : activeWeapons) {
        if (!weapon) continue;
        weapon->RefreshOrientation();
        if (weapon->InputHandler()) weapon->InputHandler()->SetControlSystem(WeaponInputHandler::ControlMode);
        if (weapon->GetWeaponAbilityChargeDisplay()) weapon->GetWeaponAbilityChargeDisplay()->RefreshOrientation();
    }
    for (int slot = 0; slot < MAX_WEAPON_SLOTS; slot++) {
        if (pendingWeaponChanges[static_cast<size_t>(slot)]) OnSlotChanged(slot);
    }
}

Routine SandboxWeaponManager::WillSwitchWeaponAtSlot(size_t slot) {
    if (Ref<Weapon> old = activeWeapons[slot]) {
        old->WillRemoveWeapon();
        Ref<DelayWeaponDestroy> shot = old->object->Find<DelayWeaponDestroy>();
        co_await Until([shot] { return !shot || !shot->ShotActive; });
    }
    RemoveWeaponFromSlot(slot);
    CreateWeaponFromAsset(slot);
}

void SandboxWeaponManager::RemoveWeaponFromSlot(size_t slot) {
    pendingSpawns[slot].Cancel();
    if (activeWeapons[slot]) activeWeapons[slot]->RemoveWeapon();
}

void SandboxWeaponManager::CreateWeaponFromAsset(size_t slot) {
    pendingSpawns[slot] = WeaponLoadManager::Instance()->CreateWeaponFromAsset(
        WeaponCustomizations[slot], weaponOriginPoints[slot],
        [this, slot](Ref<WeaponCustomization> weapon, Ref<Object> instance) {
            OnWeaponInstantiated(weapon, instance, slot);
            onWeaponSwitched.Raise(activeWeapons[slot]);
        },
        [this](const std::string& error) { OnCreateWeaponFromAssetFailed(error); }, true);
}

void SandboxWeaponManager::OnWeaponInstantiated(Ref<WeaponCustomization> skin, Ref<Object> instance, size_t slot) {
    SetActiveWeaponCustomization(skin);
    Ref<Weapon> weapon = instance->Find<Weapon>();
    weapon->Initialize(skin, sandboxWeaponLevels[slot]);
    weapon->UpdateOriginPosition(weaponOriginPoints[slot]);  // the place wasn't known yet, or moved while it was loaded
    SyncAbilityCharge(weapon, std::exchange(activeWeapons[slot], weapon));
    weapon->SetAutoFireEnabled(AutoFireEnabledPerSlot.Get()[slot]);
    weapon->SetLockRotationEnabled(LockRotationEnabledPerSlot.Get()[slot]);
    ApplyAbilitySwitch(slot);
    weapon->SetPlaygroundMode();
    if (brokenWeaponInfoText) brokenWeaponInfoText->object->SetActive(false);
    onWeaponCreated.Raise(weapon);
}

/// It joins what the others do, or else goes on from the one that it replaces.
void SandboxWeaponManager::SyncAbilityCharge(Ref<Weapon> weapon, Ref<Weapon> previous) const {
    if (!weapon->AbilityHandler()) return;
    std::vector<Ref<WeaponAbilityHandler>> others;
    for (Ref<Weapon> each : activeWeapons) {
        if (each && each != weapon && each->AbilityHandler()) others.push_back(each->AbilityHandler());
    }
    if (previous && previous->AbilityHandler()) others.push_back(previous->AbilityHandler());
    if (others.empty()) return;
    auto running = std::find_if(others.begin(), others.end(), [](auto& each) { return each->AbilityActive(); });
    if (running != others.end()) return weapon->AbilityHandler()->JoinActiveAbility(*running);
    weapon->AbilityHandler()->SetCharge(others.front()->AbilityCharge());
}

void SandboxWeaponManager::OnCreateWeaponFromAssetFailed(const std::string& error) {
    if (!brokenWeaponInfoText) return;
    brokenWeaponInfoText->SetErrorMessage(error);
    brokenWeaponInfoText->object->SetActive(true);
}

}  // namespace Zandrel
