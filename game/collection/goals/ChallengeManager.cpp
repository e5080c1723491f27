#include "game/collection/goals/ChallengeManager.h"

#include <array>

#include "engine/Scenes.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

COMPONENT(ChallengeManager);

namespace {

using Keys = DataManagerKeys;

/// Of a list that goes round; also for negative numbers.
template <class T>
const T* Turn(const std::vector<T>& list, int number) {
    int size = static_cast<int>(list.size());
    return size == 0 ? nullptr : &list[static_cast<size_t>((number % size + size) % size)];
}

/// 32-bit arithmetic that goes round, so that every machine draws the same.
int Times(int a, int b) { return static_cast<int>(static_cast<uint32_t>(a) * static_cast<uint32_t>(b)); }
int Minus(int a, int b) { return static_cast<int>(static_cast<uint32_t>(a) - static_cast<uint32_t>(b)); }

/// The first number of a subtractive generator.
int FirstDraw(int seed) {
    constexpr int kBig = 2147483647, kStart = 161803398, kWords = 55;
    auto positive = [](int number) { return number < 0 ? Minus(number, -kBig) : number; };
    std::array<int, kWords + 1> table{};
    int last = Minus(kStart, seed == std::numeric_limits<int>::min() ? kBig : std::abs(seed)), next = 1;
    table[kWords] = last;
    for (int i = 1; i < kWords; i++) {
        size_t place = static_cast<size_t>(21 * i % kWords);
        table[place] = next;
        next = positive(Minus(last, next));
        last = table[place];
    }
    for (int round = 0; round < 4; round++) {
        for (size_t i = 1; i <= kWords; i++) table[i] = positive(Minus(table[i], table[1 + (i + 30) % kWords]));
    }
    int drawn = Minus(table[1], table[22]);
    if (drawn == kBig) drawn--;
    return static_cast<int>(positive(drawn) * (1.0 / kBig) * kBig);
}

}  // namespace

// --- the day

int ChallengeManager::GetChallengeDay() {
    std::optional<DateTime> date = ValidatedDateProvider::Date();
    if (!date) return 0;
    return static_cast<int>((date->Date().Ticks() - DateTime::Of(2025, 7, 1).Ticks()) / DateTime::kTicksPerDay);
}
int ChallengeManager::GetWeaponSelectionNumber(int day) { return FirstDraw(Times(day, 133913)); }

const ChallengeEntry* ChallengeManager::EntryOfDay(int day) const { return Turn(challenges, day); }
const ChallengeEntry* ChallengeManager::EntryOf(Scenes scene) const {
    auto found = std::find_if(challenges.begin(), challenges.end(),
                              [scene](const ChallengeEntry& each) { return each.scene == scene; });
    return found == challenges.end() ? nullptr : &*found;
}

void ChallengeManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    PlayerLevelManager::OnInitialized.Add(this, &ChallengeManager::OnLevelsInitialized);
}

void ChallengeManager::OnLevelsInitialized() {
    isInitialized = true;
    ValidatedDateProvider::onValidated.Add(this, &ChallengeManager::InitializeChallenge);
    InitializeChallenge();
}

void ChallengeManager::OnFrame() {
    if (isInitialized && GetChallengeDay() != challengeDay) InitializeChallenge();
}

void ChallengeManager::OnGameEnd() {
    inRound = false;
    InitializeChallenge();
}

/// A round that began before midnight still belongs to that day, also while it is paused; a dare from the way in on.
bool ChallengeManager::IsChallengeChangeAllowed() const {
    auto scene = static_cast<Scenes>(engine::Scenes::ActiveIndex());
    return !inRound && !SceneFadeManager::currentlyFading && !EntryOf(scene) &&
           std::find(challengeFixedScenes.begin(), challengeFixedScenes.end(), scene) == challengeFixedScenes.end();
}

void ChallengeManager::InitializeChallenge() {
    if (!isInitialized || !IsChallengeChangeAllowed()) return;
    int day = GetChallengeDay();
    const ChallengeEntry* entry = day == 0 ? nullptr : EntryOfDay(day);
    bool isNew = entry && AssignValuesOf(day);
    activeChallenge = entry;
    challengeDay = day;
    isChallengeCompleted = entry && DataManager::LoadInt(Keys::CHALLENGE_COMPLETED_LAST) == day;
    if (isNew) NewChallengeAssigned.Raise();
}

/// What was fixed for a day stays, also after a restart.
bool ChallengeManager::AssignValuesOf(int day) {
    weaponSelectionNumber = GetWeaponSelectionNumber(day);
    if (day == DataManager::LoadInt(Keys::CHALLENGE_DAY_VALUES_SET_LAST)) {
        if (day == challengeDay) return false;
        goldRewardMultWeaponLevel = DataManager::LoadInt(Keys::CHALLENGE_GOLD_MULT_WEAPON, 1);
        return true;
    }
    Ref<WeaponData> weapon = PlayerLevelManager::Instance()->GetLastContinuouslyUnlockedDefaultWeapon();
    goldRewardMultWeaponLevel = weapon ? weapon->RequiredPlayerLevel() : 1;
    DataManager::Save(goldRewardMultWeaponLevel, Keys::CHALLENGE_GOLD_MULT_WEAPON);
    DataManager::Save(0.0f, Keys::CHALLENGE_BEST_PCT);
    DataManager::Save(day, Keys::CHALLENGE_DAY_VALUES_SET_LAST);
    return true;
}

// --- its weapon and its gold

Ref<WeaponCustomization> ChallengeManager::GetChallengeWeapon() const {
    std::vector<Ref<WeaponData>> candidates;
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        bool blocked = std::any_of(blockedChallengeWeapons.begin(), blockedChallengeWeapons.end(),
                                   [&](auto& each) { return each->Id() == weapon->Id(); });
        if (!weapon->IsPowerup() && !blocked && weapon->IsVisibleForPlayer()) candidates.push_back(weapon);
    }
    const Ref<WeaponData>* weapon = Turn(candidates, weaponSelectionNumber);
    const Ref<WeaponCustomization>* skin =
        weapon ? Turn((*weapon)->WeaponCustomizations(), Times(weaponSelectionNumber, 32297)) : nullptr;
    return skin ? *skin : Database::DefaultWeapon()->GetDefaultWeaponCustomization();
}

int ChallengeManager::ApplyGoldMultiplier(int gold) const {
    return PlayerLevelManager::Instance()->GoldWithWeapon(goldRewardMultWeaponLevel, gold);
}

// --- results

/// The balances show it with the popup of the reward.
void ChallengeManager::PayReward(const ChallengeEntry& entry) {
    AbilityTokenManager::Instance()->AddValue(entry.tokenReward, false);
    GoldManager::Instance()->AddValue(ApplyGoldMultiplier(entry.goldReward), false);
}

float ChallengeManager::GetBestChallengeCompletionPct() const {
    return DataManager::LoadFloat(Keys::CHALLENGE_BEST_PCT);
}
void ChallengeManager::SetChallengeEnded(float pct) {
    if (pct > GetBestChallengeCompletionPct()) DataManager::Save(pct, Keys::CHALLENGE_BEST_PCT);
}

/// Without a date there is no day to store. Those of a clock that is years behind lie below 0.
void ChallengeManager::SetChallengeWon() {
    if (challengeDay < 0 && !activeChallenge) return;
    if (challengeDay != 0) DataManager::Save(challengeDay, Keys::CHALLENGE_COMPLETED_LAST);
    isChallengeCompleted = true;
    OnChallengeWon.Raise();
}

}  // namespace Zandrel
