#include "game/collection/goals/ComboModeManager.h"

#include <charconv>

#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/AppState.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

COMPONENT(ComboModeManager);

using Keys = DataManagerKeys;

namespace {

/// What isn't a number is left out.
std::set<int> ParseClaims(const std::string& text) {
    std::set<int> claims;
    for (size_t from = 0; from < text.size();) {
        size_t end = std::min(text.find(',', from), text.size());
        int number = 0;
        if (std::from_chars(&text[from], text.data() + end, number).ptr == text.data() + end && end > from)
            claims.insert(number);
        from = end + 1;
    }
    return claims;
}

/// Days since the 20th of June 1995.
int ComboDay(DateTime date) {
    constexpr double kDay = 86'400;
    return static_cast<int>(date.Date().SecondsSince(DateTime::Of(1995, 6, 20)) / kDay);
}

std::string JoinClaims(const std::set<int>& claims) {
    std::string text;
    for (int each : claims) text += (text.empty() ? "" : ",") + std::to_string(each);
    return text;
}

}  // namespace

// --- start

void ComboModeManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    Preloader::AddLoadable(this);
    PlayerLevelManager::OnInitialized.Add(this, &ComboModeManager::InitializeGoldMultiplier);
}

Routine ComboModeManager::InitializeAsync() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized.Get(); });
    co_await Until([] { return ValidatedDateProvider::Initialized.Get(); });
    ResetWeaponAssignments();
    hasTaskFinished = true;
}

// --- the day

void ComboModeManager::ResetWeaponAssignments() {
    checkpointWeaponAssignments.clear();
    std::optional<DateTime> today = ValidatedDateProvider::Date();
    if (!today) return;
    day = today;
    if (ComboDay(*day) != ComboDay(DataManager::LoadDateTime(Keys::COMBO_MODE_LAST_CLAIM_DATE, *day)))
        DataManager::Save(std::string(), Keys::COMBO_MODE_CLAIMED_REWARDS);
    claimedRewardsToday = ParseClaims(DataManager::LoadString(Keys::COMBO_MODE_CLAIMED_REWARDS));
}

// --- what was reached on it

void ComboModeManager::ClaimReward(int comboThreshold) {
    if (!claimedRewardsToday.insert(comboThreshold).second) return;
    DataManager::Save(JoinClaims(claimedRewardsToday), Keys::COMBO_MODE_CLAIMED_REWARDS);
    if (day) DataManager::Save(*day, Keys::COMBO_MODE_LAST_CLAIM_DATE);
}

std::optional<int> ComboModeManager::GetHighestComboToday() const {
    bool isOfToday =
        day && DataManager::LoadInt(Keys::COMBO_MODE_HIGHEST_COMBO_TODAY_DATE_ACHIEVED, -1) == ComboDay(*day);
    return isOfToday ? std::optional(DataManager::LoadInt(Keys::COMBO_MODE_HIGHEST_COMBO_TODAY)) : std::nullopt;
}

void ComboModeManager::UpdateHighestCombo(int combo) {
    if (DataManager::LoadInt(Keys::COMBO_MODE_HIGHEST_COMBO) < combo)
        DataManager::Save(combo, Keys::COMBO_MODE_HIGHEST_COMBO);
    if (!day || GetHighestComboToday() >= combo) return;
    DataManager::Save(combo, Keys::COMBO_MODE_HIGHEST_COMBO_TODAY);
    DataManager::Save(ComboDay(*day), Keys::COMBO_MODE_HIGHEST_COMBO_TODAY_DATE_ACHIEVED);
}

// --- its gold

/// The level of the day's weapon stays, also after a restart.
void ComboModeManager::InitializeGoldMultiplier() {
    std::optional<DateTime> date = ValidatedDateProvider::Date();
    if (goldMultiplierWeaponLevel >= 0 || !date || !PlayerLevelManager::IsInitialized) return;
    int today = ComboDay(*date);
    goldMultiplierWeaponLevel = DataManager::LoadInt(Keys::COMBO_MODE_GOLD_MULTIPLIER_WEAPON, -1);
    if (goldMultiplierWeaponLevel >= 0 && DataManager::LoadInt(Keys::COMBO_MODE_GOLD_MULTIPLIER_DAY_SET, -1) == today)
        return;
    Ref<WeaponData> weapon = PlayerLevelManager::Instance()->GetLastContinuouslyUnlockedDefaultWeapon();
    goldMultiplierWeaponLevel = weapon ? weapon->RequiredPlayerLevel() : 1;
    DataManager::Save(goldMultiplierWeaponLevel, Keys::COMBO_MODE_GOLD_MULTIPLIER_WEAPON);
    DataManager::Save(today, Keys::COMBO_MODE_GOLD_MULTIPLIER_DAY_SET);
}

int ComboModeManager::GetScaledGoldReward(int baseGoldReward) {
    InitializeGoldMultiplier();
    if (goldMultiplierWeaponLevel < 0) return baseGoldReward;
    return PlayerLevelManager::Instance()->GoldWithWeapon(goldMultiplierWeaponLevel, baseGoldReward);
}

// --- its weapons

Ref<WeaponCustomization> ComboModeManager::GetWeaponForCheckpoint(size_t checkpointIndex) {
    if (checkpointWeaponAssignments.empty()) GenerateCheckpointWeaponAssignments();
    return checkpointWeaponAssignments.at(checkpointIndex);
}

std::vector<Ref<WeaponData>> ComboModeManager::GetWeaponsByTier(TierData::Type tier, bool isPowerup) const {
    std::vector<Ref<WeaponData>> weapons;
    for (Ref<WeaponData> each : Database::GetAllWeaponData()) {
        bool blocked = std::find(blockedWeapons.begin(), blockedWeapons.end(), each) != blockedWeapons.end();
        if (!blocked && each->IsPowerup() == isPowerup && each->Tier()->TierType() == tier &&
            each->IsVisibleForPlayer())
            weapons.push_back(each);
    }
    return weapons;
}

/// Stretches of one kind share a shuffled list, so that a weapon only returns once all had their turn. The draws come
/// from sequences of the day, which leaves the chance of the round alone.
void ComboModeManager::GenerateCheckpointWeaponAssignments() {
    checkpointWeaponAssignments.assign(checkpoints.size(), {});
    uint32_t seed = static_cast<uint32_t>(ComboDay(day.value_or(DateTime()))) * 480861u;
    std::map<std::pair<TierData::Type, bool>, std::pair<std::vector<Ref<WeaponData>>, size_t>>
        kinds;  // with the number of turns
    for (size_t i = 0; i < checkpoints.size(); i++) {
        auto [tier, isPowerup] = std::pair(checkpoints[i].weaponTier, checkpoints[i].isPowerup);
        auto [kind, isNew] = kinds.try_emplace({tier, isPowerup});
        auto& [weapons, turn] = kind->second;
        if (isNew) {
            weapons = GetWeaponsByTier(tier, isPowerup);
            RandomSequence chance((isPowerup ? 1313u : 4242u) + static_cast<uint32_t>(tier) * 777u + seed);
            for (size_t k = weapons.size(); k-- > 1;)
                std::swap(weapons[k], weapons[static_cast<size_t>(chance.Int(0, static_cast<int>(k)))]);
        }
        if (weapons.empty()) continue;
        const auto& skins = weapons[turn % weapons.size()]->WeaponCustomizations();
        RandomSequence chance(seed + static_cast<uint32_t>(i * 420 + turn / weapons.size() * 9999));
        checkpointWeaponAssignments[i] = skins[static_cast<size_t>(chance.Int(0, static_cast<int>(skins.size()) - 1))];
        turn++;
    }
}

}  // namespace Zandrel
