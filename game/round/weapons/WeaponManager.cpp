#include "game/round/weapons/WeaponManager.h"

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/goals/ComboModeManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponLoadManager.h"

namespace Zandrel {

COMPONENT(WeaponManager);

// --- where it stands

void WeaponManager::OnStarted() {
    ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &WeaponManager::ApplyGameSceneSettings);
    SpawnDefaultWeapon();
}

void WeaponManager::OnDisposed() {
    pendingSpawn.Cancel();
    if (WeaponLoadManager::Instance()) WeaponLoadManager::Instance()->UnloadAllLoadedWeapons();
}

void WeaponManager::ApplyGameSceneSettings(Ref<GameSceneSettings> settings) {
    Vec2 point = settings->OneWeaponOrigin();
    SetWeaponOriginPoint(GameManager::orientation == GameManager::Orientation::Right ? Vec2{-point.x, 0} : point);
}

void WeaponManager::SetWeaponOriginPoint(Vec2 point) {
    weaponOriginPoint = point;
    if (activeWeapon) activeWeapon->UpdateOriginPosition(point);
}

void WeaponManager::SwitchOrentation() {
    weaponOriginPoint = {-weaponOriginPoint.x, 0};
    if (activeWeapon) activeWeapon->SwitchOrientation();
}

// --- the first one

void WeaponManager::SpawnDefaultWeapon() {
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            CreateWeaponFromAsset(ChooseFirstWeapon(), [this] {
                OnDefaultWeaponCreated.Raise();
                WeaponLoadManager::Instance()->PreloadNextPowerup();
                WillSwitchWeapon(nextWeapon);
            });
        },
        initialSpawnDelay);
}

Ref<WeaponCustomization> WeaponManager::ChooseFirstWeapon() {
    if (testWeapon) return testWeapon;
    if (forcedWeapon) return forcedWeapon;
    if (singleGameWeapon.Get() && !GameManager::IsInComboMode()) {
        return std::exchange(singleGameWeapon.Get(), {});
    }
    if (GameManager::IsInComboMode() && !ComboModeManager::Instance()->Checkpoints().empty()) {
        if (Ref<WeaponCustomization> first = ComboModeManager::Instance()->GetWeaponForCheckpoint(0)) return first;
    }
    return WeaponLoadManager::Instance()->CachedSelectedWeaponCustomization;
}

void WeaponManager::CreateWeaponFromAsset(Ref<WeaponCustomization> weapon, std::function<void()> onInstantiated) {
    pendingSpawn.Cancel();
    WeaponLoadManager::SpawnRequest request = WeaponLoadManager::Instance()->CreateWeaponFromAsset(
        weapon, weaponOriginPoint,
        [this, onInstantiated](Ref<WeaponCustomization> created, Ref<Object> instance) {
            OnWeaponInstantiated(created, instance);
            onInstantiated();
        },
        [](const std::string& message) { GameManager::Instance()->SetFaultyGame(message); });
    if (!request.IsFinished()) pendingSpawn = request;  // one that came at once may have asked for the next already
}

void WeaponManager::OnWeaponInstantiated(Ref<WeaponCustomization> weapon, Ref<Object> instance) {
    SetActiveWeaponCustomization(weapon);
    activeWeapon = instance->Find<Weapon>();
    activeWeapon->Initialize(weapon);
    onWeaponCreated.Raise(activeWeapon);
}

void WeaponManager::SetActiveWeaponCustomization(Ref<WeaponCustomization> weapon) {
    activeWeaponCustomization = weapon;
    if (!weapon->GetWeaponData()->IsPowerup()) defaultWeaponCustomization = weapon;
}

const WeaponStats* WeaponManager::CurrentLevelWeaponStats() const {
    if (!defaultWeaponCustomization) return nullptr;
    return &defaultWeaponCustomization->GetWeaponData()->GetWeaponLevelable()->GetCurrentLevelData().stats;
}

// --- others

void WeaponManager::WillSwitchWeapon(Ref<WeaponCustomization> weapon) {
    if (!weapon) return;
    nextWeapon = weapon;
    if (!activeWeaponCustomization) return;  // the first one has to come before
    if (activeWeapon) {
        activeWeapon->WillRemoveWeapon();
        Ref<DelayWeaponDestroy> running = activeWeapon->object->Find<DelayWeaponDestroy>();
        if (running && running->ShotActive) {
            running->onShotCompleted.Remove(this, &WeaponManager::SwitchWeapon);
            return running->onShotCompleted.Add(this, &WeaponManager::SwitchWeapon);
        }
    }
    SwitchWeapon();
}

void WeaponManager::SwitchWeapon() {
    if (!nextWeapon) return;
    if (activeWeapon) activeWeapon->RemoveWeapon();
    CreateWeaponFromAsset(std::exchange(nextWeapon, {}), [this] { onWeaponSwitched.Raise(activeWeapon); });
}

void WeaponManager::OnRemoveWeaponCompleted(Ref<Object> weapon) {
    Ref<WeaponCustomization> removed = weapon->Find<Weapon>()->GetWeaponCustomization();
    Destroy(weapon);
    if (!removed || !defaultWeaponCustomization || removed->Id() == defaultWeaponCustomization->Id()) return;
    if (!activeWeaponCustomization || removed->Id() != activeWeaponCustomization->Id()) {
        WeaponLoadManager::Instance()->UnloadWeaponAsset(removed->Id());
    }
    WeaponLoadManager::Instance()->PreloadNextPowerup();
}

void WeaponManager::SpawnMirroredWeapon(Ref<WeaponCustomization> weapon, Vec2 position,
                                        std::function<void(Ref<Object>)> onSpawned) {
    WeaponLoadManager::Instance()->CreateWeaponFromAsset(
        weapon, position, [onSpawned](Ref<WeaponCustomization> created, Ref<Object> instance) {
            instance->Find<Weapon>()->Initialize(created);
            onSpawned(instance);
        });
}

}  // namespace Zandrel
