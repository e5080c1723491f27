#include "game/collection/MissionInfoData.h"

#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/collection/goals/ChallengeMedalsManager.h"
#include "game/foundation/PluralFormatter.h"

namespace Zandrel {

ASSET(MissionInfoData);

std::string MissionInfoData::Text(int amount) const {
    std::string text = PluralFormatter::Format(missionDescription, {static_cast<double>(amount)});
    text = LocalizedStringExtensions::FillAmount(text, amount, true);
    return LocalizedStringExtensions::FillPlaceholder1(text, placeholder1Value ? placeholder1Value.Value() : "");
}

Ref<Picture> MissionInfoData::Icon() const {
    static const std::map<MissionType, const char*> icons{
        {MissionType::DestroyBoxes, "icon/boxes"}, {MissionType::CollectGold, "icon/gold"}, {MissionType::CollectPowerups, "icon/gift"},
        {MissionType::Survive, "icon/clock"}, {MissionType::LoseNoLife, "icon/life"}, {MissionType::LoseNoAmmo, "icon/bullet"},
        {MissionType::WatchAd, "icon/ad"}, {MissionType::WatchEventAd, "icon/ad"}, {MissionType::ConsumeBoosters, "icon/booster-clover"},
        {MissionType::ReachWeaponLevel, "icon/levels"}, {MissionType::ReachWeaponMaxLevel, "icon/levels"}, {MissionType::UnlockTotalWeapons, "icon/inventory"},
        {MissionType::UnlockTotalSkins, "icon/skins"}, {MissionType::ReachSpecificWeaponLevel, "icon/levels"},
        {MissionType::ReachSpecificWeaponMaxLevel, "icon/levels"}, {MissionType::CompleteNumberOfTimes, "icon/stopwatch"},
        {MissionType::CollectChallengeMedals, "icon/medal-gold"}, {MissionType::ReachCombo, "icon/combo"}, {MissionType::WeaponPathClaimCrown, "icon/crown"},
        {MissionType::SpecialPathClaimCrown, "icon/crown-special"}, {MissionType::UnlockTotalWeaponAbilities, "icon/ability-token"},
        {MissionType::ReachSpecificWeaponAbilityLevel, "icon/ability-token"}, {MissionType::ReachAbilityMaxLevel, "icon/ability-token"}};
    auto found = icons.find(missionType);
    return Picture::Named(found == icons.end() ? "icon/trophy" : found->second);
}

namespace {

template <class Counts>
int CountWeapons(Counts counts) {
    const std::vector<Ref<WeaponData>>& all = Database::GetAllWeaponData();
    return static_cast<int>(std::count_if(all.begin(), all.end(), counts));
}
int CountSkins(bool first) {
    const std::vector<Ref<WeaponCustomization>>& all = Database::GetAllWeaponCustomizations();
    return static_cast<int>(
        std::count_if(all.begin(), all.end(), [first](Ref<WeaponCustomization> skin) { return skin->IsUnlocked() && skin->IsDefaultItem() == first; }));
}
int HighestWeaponLevel() {
    int highest = 1;
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        if (Ref<WeaponLevelable> levels = weapon->GetWeaponLevelable()) highest = std::max(highest, levels->GetCurrentLevel());
    }
    return highest;
}
bool IsFull(Ref<Levelable> levels) { return levels && levels->GetCurrentLevel() >= levels->MaxLevel(); }
bool HasBoughtAbility(Ref<WeaponData> weapon) { return weapon->IsAbilityUnlocked() && !weapon->IsAbilityUnlockedPerDefault(); }

/// By the medal's name in any case, or its number.
std::optional<MedalType> MedalNamed(const std::string& text) {
    constexpr int kMedals = 4;
    for (int i = 0; i < kMedals; i++) {
        MedalType medal = static_cast<MedalType>(i);
        std::string name(NameOf(medal));
        bool same = std::equal(name.begin(), name.end(), text.begin(), text.end(), [](char a, char b) { return std::tolower(a) == std::tolower(b); });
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

Ref<WeaponData> MissionInfoData::Weapon() const {
    if (attachedWeaponData || !placeholder1Value) return attachedWeaponData;
    std::string id = placeholder1Value.Value();
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        if (weapon->Id() == id) return weapon;
    }
    return {};
}

std::optional<int> MissionInfoData::PresentState() const {
    Ref<WeaponData> weapon = Weapon();
    Ref<Levelable> levels = weapon ? Ref<Levelable>(weapon->GetWeaponLevelable()) : Ref<Levelable>();
    switch (missionType) {
        case MissionType::ReachWeaponLevel: return HighestWeaponLevel();
        case MissionType::ReachWeaponMaxLevel: return CountWeapons([](Ref<WeaponData> each) { return IsFull(each->GetWeaponLevelable()); });
        case MissionType::UnlockTotalWeapons: return CountSkins(true);
        case MissionType::UnlockTotalSkins: return CountSkins(false);
        case MissionType::ReachSpecificWeaponLevel: return levels ? levels->GetCurrentLevel() : 0;
        case MissionType::ReachSpecificWeaponMaxLevel: return IsFull(levels) ? 1 : 0;
        case MissionType::CollectChallengeMedals: return EarnedMedals(placeholder1Value ? placeholder1Value.Value() : "");
        case MissionType::UnlockTotalWeaponAbilities: return CountWeapons(HasBoughtAbility);
        case MissionType::WeaponPathClaimCrown: return PlayerLevelManager::Instance()->IsLevelCrownClaimed() ? 1 : 0;
        case MissionType::SpecialPathClaimCrown: return SpecialLevelManager::Instance()->IsLevelCrownClaimed() ? 1 : 0;
        case MissionType::ReachSpecificWeaponAbilityLevel:
            return weapon && weapon->GetWeaponAbilityLevelable() && weapon->IsAbilityUnlocked() ? weapon->GetWeaponAbilityLevelable()->GetCurrentLevel() : 0;
        case MissionType::ReachAbilityMaxLevel:
            return CountWeapons([](Ref<WeaponData> each) { return HasBoughtAbility(each) && IsFull(each->GetWeaponAbilityLevelable()); });
        default: return {};
    }
}

}  // namespace Zandrel
