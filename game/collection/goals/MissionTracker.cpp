#include "game/collection/goals/MissionTracker.h"

#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/collection/goals/ChallengeMedalsManager.h"
#include "game/foundation/CLogger.h"

namespace Zandrel {

namespace {

template <class Counts>
int CountWeapons(Counts counts) {
    const std::vector<Ref<WeaponData>>& all = Database::GetAllWeaponData();
    return static_cast<int>(std::count_if(all.begin(), all.end(), counts));
}
int CountSkins(bool first) {
    const std::vector<Ref<WeaponCustomization>>& all = Database::GetAllWeaponCustomizations();
    return static_cast<int>(std::count_if(all.begin(), all.end(), [first](Ref<WeaponCustomization> skin) {
        return skin->IsUnlocked() && skin->IsDefaultItem() == first;
    }));
}
int HighestWeaponLevel() {
    int highest = 1;
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        if (Ref<WeaponLevelable> levels = weapon->GetWeaponLevelable())
            highest = std::max(highest, levels->GetCurrentLevel());
    }
    return highest;
}
/// What has but one level was never upgraded.
bool IsFull(Ref<Levelable> levels) {
    return levels && levels->MaxLevel() > 1 && levels->GetCurrentLevel() >= levels->MaxLevel();
}
bool HasBoughtAbility(Ref<WeaponData> weapon) {
    return weapon->IsAbilityUnlocked() && !weapon->IsAbilityUnlockedPerDefault();
}

/// By the medal's name in any case, or its number.
std::optional<MedalType> MedalNamed(const std::string& text) {
    constexpr int kMedals = 4;
    for (int i = 0; i < kMedals; i++) {
        MedalType medal = static_cast<MedalType>(i);
        std::string name(NameOf(medal));
        bool same = std::equal(name.begin(), name.end(), text.begin(), text.end(),
                               [](char a, char b) { return std::tolower(a) == std::tolower(b); });
        if (same || text == std::to_string(i)) return medal;
    }
    return {};
}
int EarnedMedals(const std::string& kind) {
    Ref<ChallengeMedalsManager> medals = ChallengeMedalsManager::Instance();
    std::optional<MedalType> type = MedalNamed(kind);
    return type ? medals->GetTotalEarnedMedalsCountByType(*type) : medals->GetTotalEarnedMedalsCount();
}

}  // namespace

std::optional<int> PresentState(const MissionInfoData& mission) {
    Ref<WeaponData> weapon = mission.Weapon();
    Ref<Levelable> levels = weapon ? Ref<Levelable>(weapon->GetWeaponLevelable()) : Ref<Levelable>();
    switch (mission.Type()) {
        case MissionType::ReachWeaponLevel: return HighestWeaponLevel();
        case MissionType::ReachWeaponMaxLevel:
            return CountWeapons([](Ref<WeaponData> each) { return IsFull(each->GetWeaponLevelable()); });
        case MissionType::UnlockTotalWeapons: return CountSkins(true);
        case MissionType::UnlockTotalSkins: return CountSkins(false);
        case MissionType::ReachSpecificWeaponLevel: return levels ? levels->GetCurrentLevel() : 0;
        case MissionType::ReachSpecificWeaponMaxLevel: return IsFull(levels) ? 1 : 0;
        case MissionType::CollectChallengeMedals: return EarnedMedals(mission.Subject());
        case MissionType::UnlockTotalWeaponAbilities: return CountWeapons(HasBoughtAbility);
        case MissionType::WeaponPathClaimCrown: return PlayerLevelManager::Instance()->IsLevelCrownClaimed() ? 1 : 0;
        case MissionType::SpecialPathClaimCrown: return SpecialLevelManager::Instance()->IsLevelCrownClaimed() ? 1 : 0;
        case MissionType::ReachSpecificWeaponAbilityLevel:
            if (!weapon || !weapon->GetWeaponAbilityLevelable() || !weapon->IsAbilityUnlocked()) return 0;
            CLogger::Log("Ability Level: " + std::to_string(weapon->GetWeaponAbilityLevelable()->GetCurrentLevel()));
            return weapon->GetWeaponAbilityLevelable()->GetCurrentLevel();
        case MissionType::ReachAbilityMaxLevel:
            return CountWeapons([](Ref<WeaponData> each) {
                return HasBoughtAbility(each) && IsFull(each->GetWeaponAbilityLevelable());
            });
        default: return {};
    }
}

}  // namespace Zandrel
