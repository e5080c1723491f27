#include "game/collection/MissionInfoData.h"

#include "game/collection/Database.h"
#include "game/collection/WeaponData.h"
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
        {MissionType::DestroyBoxes, "icon/boxes"},
        {MissionType::CollectGold, "icon/gold"},
        {MissionType::CollectPowerups, "icon/gift"},
        {MissionType::Survive, "icon/clock"},
        {MissionType::LoseNoLife, "icon/life"},
        {MissionType::LoseNoAmmo, "icon/bullet"},
        {MissionType::WatchAd, "icon/ad"},
        {MissionType::WatchEventAd, "icon/ad"},
        {MissionType::ConsumeBoosters, "icon/booster-clover"},
        {MissionType::ReachWeaponLevel, "icon/levels"},
        {MissionType::ReachWeaponMaxLevel, "icon/levels"},
        {MissionType::UnlockTotalWeapons, "icon/inventory"},
        {MissionType::UnlockTotalSkins, "icon/skins"},
        {MissionType::ReachSpecificWeaponLevel, "icon/levels"},
        {MissionType::ReachSpecificWeaponMaxLevel, "icon/levels"},
        {MissionType::CompleteNumberOfTimes, "icon/stopwatch"},
        {MissionType::CollectChallengeMedals, "icon/medal-gold"},
        {MissionType::ReachCombo, "icon/combo"},
        {MissionType::WeaponPathClaimCrown, "icon/crown"},
        {MissionType::SpecialPathClaimCrown, "icon/crown-special"},
        {MissionType::UnlockTotalWeaponAbilities, "icon/ability-token"},
        {MissionType::ReachSpecificWeaponAbilityLevel, "icon/ability-token"},
        {MissionType::ReachAbilityMaxLevel, "icon/ability-token"}};
    auto found = icons.find(missionType);
    return Picture::Named(found == icons.end() ? "icon/trophy" : found->second);
}

Ref<WeaponData> MissionInfoData::Weapon() const {
    if (attachedWeaponData || !placeholder1Value) return attachedWeaponData;
    std::string id = placeholder1Value.Value();
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        if (weapon->Id() == id) return weapon;
    }
    return {};
}

}  // namespace Zandrel
