#pragma once

#include "game/collection/MissionInfoData.h"

namespace Zandrel {

/// A day of every year.
struct EventDate {
    int month = 1, day = 1;
    DateTime ToDateTime(int year) const { return DateTime::Of(year, month, day); }
    RECORD_FIELDS(EventDate, month, day)
};

class BackgroundCustomization;
class BoxCustomization;
class WeaponCustomization;

/// A time of the year with a currency, missions and a shop of its own.
class LimitedEventData : public Identifiable {
public:
    enum class Types { SlipperCannon, Halloween, Christmas };
    /// One thing to do, in steps that follow each other.
    struct EventMission {
        std::vector<MissionTier> tiers;
        const std::string& MissionId() const { return tiers.at(0).missionInfo->Id(); }
        RECORD_FIELDS(EventMission, tiers)
    };
    struct LevelGatedMissionSet {
        int requiredPlayerLevel = 1;
        std::vector<EventMission> missions;
        RECORD_FIELDS(LevelGatedMissionSet, requiredPlayerLevel, missions)
    };
    struct EventShopItem {
        std::string itemId;
        LocalizedString itemName;
        Ref<Picture> icon;
        float iconScale = 1;
        Ref<Picture> background;
        int eventCurrencyCost = 0, purchaseLimit = 1;
        RewardType rewardType{};
        int rewardAmount = 0;
        RECORD_FIELDS(EventShopItem, itemId, itemName, icon, iconScale, background, eventCurrencyCost, purchaseLimit,
                      rewardType, rewardAmount)
    };

    Types Type() const { return type; }
    /// The last day doesn't belong to it any more. A window may run over the new year.
    bool IsActiveAtDate(DateTime date);
    /// By the trusted date; never without one.
    bool IsActiveNow();
    /// The date's format gets the month and the day, the range's "$start" and "$end" both ends.
    std::string GetLocalizedDateRange(const std::string& dateFormat, const std::string& rangeFormat) const;
    DateTime StartDateTime, EndDateTime;  ///< of the window that the last question was about
    /// The first day of the next one.
    DateTime NextStart(DateTime now) const;

    const std::vector<EventMission>& GlobalMissions() const { return globalMissions; }
    const std::vector<LevelGatedMissionSet>& LevelGatedMissions() const { return levelGatedMissions; }
    const std::vector<EventShopItem>& ShopItems() const { return shopItems; }
    Ref<WeaponData> LimitedEventWeapon() const { return limitedEventWeapon; }
    const std::vector<Ref<WeaponCustomization>>& UpgradesToUnlock() const { return upgradesToUnlock; }
    const std::vector<Ref<BoxCustomization>>& LimitedEventBoxSkins() const { return limitedEventBoxSkins; }
    Ref<Picture> LimitedEventBoxSkinsBundleSprite() const { return limitedEventBoxSkinsBundleSprite; }
    Ref<BackgroundCustomization> LimitedEventBackground() const { return limitedEventBackground; }
    /// Whether the player has all that this offer unlocks for ever.
    bool OwnsExclusive(RewardType type) const;

    Ref<Picture> CurrencySprite() const { return currencySprite; }
    Colour CurrencyAmountColor() const { return currencyAmountColor; }
    Ref<Picture> RewardBadgeSprite() const { return rewardBadgeSprite; }
    const std::vector<Ref<Picture>>& CurrencySpritesForAnimation() const { return currencySpritesForAnimation; }
    float AnimationStartSize() const { return animationStartSize; }
    /// Empty: nothing of it is reported.
    const std::string& AnalyticsTrackingName() const { return analyticsTrackingName; }

private:
    Types type = Types::SlipperCannon;
    EventDate startDate, endDate;
    std::vector<EventMission> globalMissions;
    std::vector<LevelGatedMissionSet> levelGatedMissions;
    Ref<WeaponData> limitedEventWeapon;
    std::vector<Ref<WeaponCustomization>> upgradesToUnlock;
    std::vector<Ref<BoxCustomization>> limitedEventBoxSkins;
    Ref<Picture> limitedEventBoxSkinsBundleSprite;
    Ref<BackgroundCustomization> limitedEventBackground;
    Ref<Picture> currencySprite;
    Colour currencyAmountColor;
    Ref<Picture> rewardBadgeSprite;                         // behind an amount that the player gets
    std::vector<Ref<Picture>> currencySpritesForAnimation;  // coins that fly to their balance
    float animationStartSize = 2.5f;                        // of these
    std::vector<EventShopItem> shopItems;
    std::string analyticsTrackingName;
    EDITOR_FIELDS(LimitedEventData, Identifiable, type, startDate, endDate, globalMissions, levelGatedMissions,
                  limitedEventWeapon, upgradesToUnlock, limitedEventBoxSkins, limitedEventBoxSkinsBundleSprite,
                  limitedEventBackground, currencySprite, currencyAmountColor, rewardBadgeSprite,
                  currencySpritesForAnimation, animationStartSize, shopItems, analyticsTrackingName)
};
ENUM_NAMES(LimitedEventData::Types, SlipperCannon, Halloween, Christmas)

}  // namespace Zandrel
