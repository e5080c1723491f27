#include "game/collection/balances/LevelTrack.h"

#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/foundation/AppState.h"

namespace Zandrel {

COMPONENT(LevelTrack);

namespace {
constexpr float kUnreachable = 1e9f;
constexpr float kSurplusOfASkip = 0.4f;  // so that rounding can't leave the level below
}  // namespace

// --- XP

float LevelTrack::AddIngameXP(float xp) {
    if (!AllowXPGain || !loaded) return 0;
    float amount = DoubleCurrencyManager::Active() == DoubleCurrencyType() ? xp + xp : xp;
    if (debugIngameXpMultiplier) amount *= static_cast<float>(debugIngameXpMultiplierValue);
    if (currentLevel < lockedLevel) {
        AddXP(amount);
    } else {
        RaiseXPWasted(amount);
    }
    return amount;
}

void LevelTrack::AddXP(float amount) {
    if (!loaded || MaxLevelReached()) return;
    totalCollectedXP += amount;
    DataManager::Save(totalCollectedXP, SaveKeyLevelTotalXP());
    SetLevelXP(collectedXPForNextLevel + amount);
    CheckLevelUp();
    RaiseXPGained(amount);
}

void LevelTrack::SetLevelXP(float xp) {
    collectedXPForNextLevel = xp;
    DataManager::Save(xp, SaveKeyLevelXP());
}

void LevelTrack::CheckLevelUp() {
    int oldLevel = currentLevel;
    while (collectedXPForNextLevel >= GetRequiredXP(currentLevel + 1)) {
        if (MaxLevelReached()) {
            SetLevelXP(0);
            break;
        }
        float surplus = collectedXPForNextLevel - GetRequiredXP(currentLevel + 1);
        currentLevel++;
        DataManager::Save(currentLevel, SaveKeyLevel());
        SetLevelXP(MaxLevelReached() ? 0 : surplus);
        RaiseLevelUp();
    }
    if (currentLevel == oldLevel) return;
    UpdateLockedLevel();
    RaiseLevelChange(oldLevel, currentLevel);
}

void LevelTrack::SkipLevel() { AddXP(GetRequiredXP(currentLevel + 1) - collectedXPForNextLevel + kSurplusOfASkip); }

void LevelTrack::ResetLevel() {
    currentLevel = 1;
    totalCollectedXP = 0;
    DataManager::Save(currentLevel, SaveKeyLevel());
    DataManager::Save(totalCollectedXP, SaveKeyLevelTotalXP());
    SetLevelXP(0);
}

float LevelTrack::GetRequiredXP(int level) const {
    bool known = level >= 1 && level <= static_cast<int>(requiredXP.size());
    return known ? static_cast<float>(requiredXP[static_cast<size_t>(level - 1)]) : kUnreachable;
}

float LevelTrack::GetRequiredXP(int fromLevel, int toLevel) const {
    float sum = 0;
    for (int level = fromLevel; level <= toLevel; level++) sum += GetRequiredXP(level);
    return sum;
}

float LevelTrack::GetTotalCollectedXP(int fromLevel) const {
    return GetRequiredXP(fromLevel, currentLevel) + collectedXPForNextLevel;
}

// --- weapons

Ref<WeaponData> LevelTrack::GetWeaponUnlockAtLevel(int playerLevel) const {
    return specificLevelWeaponPathOrderData->TryGetWeaponByLevel(playerLevel);
}

Ref<WeaponData> LevelTrack::GetNextWeaponToUnlock() const {
    for (Ref<WeaponData> weapon : specificLevelWeaponPathOrderData->Order()) {
        if (!weapon->IsUnlocked()) return weapon;
    }
    return {};
}

int LevelTrack::GetLastContinuouslyUnlockedWeaponIndex() const {
    int index = -1;
    for (Ref<WeaponData> weapon : specificLevelWeaponPathOrderData->Order()) {
        if (!weapon->IsUnlocked() || weapon->RequiredPlayerLevel() > currentLevel) break;
        index++;
    }
    return index;
}

int LevelTrack::GetLastUnlockedWeaponLevel() const {
    int index = GetLastContinuouslyUnlockedWeaponIndex();
    return index < 0 ? 1 : specificLevelWeaponPathOrderData->Order()[static_cast<size_t>(index)]->RequiredPlayerLevel();
}

Ref<WeaponData> LevelTrack::GetLastContinuouslyUnlockedDefaultWeapon() const {
    const auto& order = specificLevelWeaponPathOrderData->Order();
    int index = GetLastContinuouslyUnlockedWeaponIndex();
    if (index < 0) return Database::DefaultWeapon();
    while (index > 0 && order[static_cast<size_t>(index)]->IsPowerup()) index--;
    return order[static_cast<size_t>(index)];
}

int LevelTrack::GoldWithWeapon(int weaponLevel, int gold) const {
    Ref<WeaponData> weapon = GetWeaponUnlockAtLevel(weaponLevel);
    if (!weapon) weapon = Database::DefaultWeapon();
    return RoundHalfToEven(weapon->GetWeaponLevelable()->GetLevelData(1).stats.CurrencyMultiplier() *
                           static_cast<float>(gold));
}

bool LevelTrack::HasWeapon(Ref<WeaponData> weapon) const {
    const auto& order = specificLevelWeaponPathOrderData->Order();
    return std::find(order.begin(), order.end(), weapon) != order.end();
}

void LevelTrack::UpdateLockedLevel() {
    lockedLevel = GetLastUnlockedWeaponLevel() + lockPlayerLevelAfter;
    if (lockedLevel == maxPlayerLevel) lockedLevel++;  // who has reached the end isn't locked
    RaiseLevelLockUpdated();
}

void LevelTrack::OnWeaponUnlocked(Ref<Unlockable>) {
    if (taskFinished) UpdateLockedLevel();
}

// --- crown

bool LevelTrack::IsLevelCrownClaimed() const { return DataManager::LoadBool(SaveKeyCrownClaimed()); }
void LevelTrack::ClaimLevelCrown() {
    DataManager::Save(true, SaveKeyCrownClaimed());
    crownClaimedEvent->Invoke(1);
}
void LevelTrack::UnclaimLevelCrown() { DataManager::Save(false, SaveKeyCrownClaimed()); }

// --- start

Routine LevelTrack::Initialize() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized.Get(); });
    Begin();
    co_await InitializeInsideLoadable();
    RaiseInitialized();
    taskFinished = true;
}

void LevelTrack::OnTaskFailed() {
    if (!loaded) Begin();
    RaiseInitialized();
    taskFinished = true;
}

void LevelTrack::Begin() {
    LoadTrack();
    if (debugLevelActive) UnlockForDebugging();
    for (Ref<WeaponData> weapon : specificLevelWeaponPathOrderData->Order()) {
        weapon->OnUnlocked.Add(this, &LevelTrack::OnWeaponUnlocked);
    }
    UpdateLockedLevel();
    if (!MaxLevelReached() && IsLevelCrownClaimed()) UnclaimLevelCrown();
}

Routine LevelTrack::InitializeInsideLoadable() { co_await NextFrame(); }

void LevelTrack::LoadTrack() {
    currentLevel = std::max(1, DataManager::LoadInt(SaveKeyLevel(), 1));
    collectedXPForNextLevel = std::max(0.0f, DataManager::LoadFloat(SaveKeyLevelXP()));
    totalCollectedXP = DataManager::LoadFloat(SaveKeyLevelTotalXP());
    loaded = true;
    if (collectedXPForNextLevel >= GetRequiredXP(currentLevel + 1)) {  // a level-up that was cut short
        if (!MaxLevelReached()) DataManager::Save(++currentLevel, SaveKeyLevel());
        SetLevelXP(0);
    }
    if (MaxLevelReached()) SetLevelXP(0);
}

void LevelTrack::UnlockForDebugging() {
    currentLevel = debugLevel;
    for (int level = 0; level < debugLevel; level++) {
        Ref<WeaponData> weapon = GetWeaponUnlockAtLevel(level);
        if (weapon && !weapon->IsUnlocked()) weapon->SaveAsUnlocked();
    }
}

}  // namespace Zandrel
