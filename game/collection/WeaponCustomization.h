#pragma once

#include "engine/Image.h"
#include "engine/Packs.h"
#include "game/collection/Customizable.h"

namespace Zandrel {

class WeaponCustomizable;
class WeaponData;

/// The tag that a look carries to the leaderboards.
struct LeaderboardTag {
    std::string value;
    bool locked = false;
    const std::string& Value() const { return value; }
    RECORD_FIELDS(LeaderboardTag, value, locked)
};

/// One look of a weapon. They are bought in the order of their list.
class WeaponCustomization : public Customization {
public:
    static inline StaticEvent<Ref<WeaponCustomization>> OnNewUnlocked, OnNewSelected;

    Ref<WeaponData> GetWeaponData() const;
    Ref<WeaponCustomizable> GetWeaponCustomizable() const { return weaponCustomizable; }
    const PackPath& WeaponObjectAsset() const { return weaponObjectAsset; }
    const LeaderboardTag& GetLeaderboardTag() const { return leaderboardTag; }
    Vec2 PreviewAnimationPosOffset() const { return previewAnimationPosOffset; }
    /// Whether its weapon wears it; it is the selected one only if the weapon is, too.
    bool IsUpgradeSelected() const { return IsCustomizationSelected(); }

    // How many ads counted in the present window, and when that began. These stay on the device.
    Key KEY_WEAPON_CUSTOMIZATION_ADS_WATCHED_TODAY() const { return {DataManagerKeys::Type::Int, "ads_today_" + Id()}; }
    Key KEY_WEAPON_CUSTOMIZATION_AD_LIMIT_DATE() const {
        return {DataManagerKeys::Type::DateTime, "ad_limit_day_" + Id()};
    }

    Ref<Customizable> GetCustomizable() const override;
    bool IsSelected() const override;
    bool CanBuyUnlockable() const override;
    int RequiredPlayerLevel() const override;
    bool IsHiddenUnlockable() const override { return isHiddenUnlockable; }
    bool IsHalfHiddenUnlockable() const override { return isHalfHiddenUnlockable; }
    bool HasSpecialUnlockCondition() const override { return hasSpecialUnlockCondition; }
    Ref<Object> SpecialUnlockConditionPopup() const override { return specialUnlockConditionPopup; }
    LocalizedString SpecialUnlockConditionInfo() const override { return specialUnlockConditionInfo; }
    bool IsCodeItem() const override { return isCodeItem; }
    bool IsUnlockableThroughBundle() const override { return isUnlockableThroughBundle; }
    ProductsIAP BundleProduct() const override { return bundleProduct; }
    int DailyAdAmountLimit() const override { return dailyAdAmountLimit; }
    bool IsSpecialAdOffer() const override { return isSpecialAdOffer; }
    Ref<Picture> PreviewImage() const override { return previewImage; }
    float PreviewImageRotation() const override { return previewImageRotation; }
    Vec2 DropshadowEffectDistance() const override { return dropshadowEffectDistance; }
    Ref<Clips> PreviewAnimation() const override { return previewAnimation; }

protected:
    void RaiseNewUnlocked() override { OnNewUnlocked.Raise(this); }
    void RaiseNewSelected() override { OnNewSelected.Raise(this); }

private:
    LeaderboardTag leaderboardTag;
    Ref<WeaponCustomizable> weaponCustomizable;
    PackPath weaponObjectAsset;
    int dailyAdAmountLimit = 0;
    bool isSpecialAdOffer = false;
    bool hasSpecialUnlockCondition = false;
    Ref<Object> specialUnlockConditionPopup;
    LocalizedString specialUnlockConditionInfo;
    bool isCodeItem = false, isUnlockableThroughBundle = false;
    ProductsIAP bundleProduct{};
    Ref<Picture> previewImage;
    float previewImageRotation = 0;
    Vec2 dropshadowEffectDistance = Shadow::kUsualDistance;
    Ref<Clips> previewAnimation;
    Vec2 previewAnimationPosOffset;
    bool isHiddenUnlockable = false, isHalfHiddenUnlockable = false;
    EDITOR_FIELDS(WeaponCustomization, Customization, leaderboardTag, weaponCustomizable, weaponObjectAsset,
                  dailyAdAmountLimit, isSpecialAdOffer, hasSpecialUnlockCondition, specialUnlockConditionPopup,
                  specialUnlockConditionInfo, isCodeItem, isUnlockableThroughBundle, bundleProduct, previewImage,
                  previewImageRotation, dropshadowEffectDistance, previewAnimation, previewAnimationPosOffset,
                  isHiddenUnlockable, isHalfHiddenUnlockable)
};

/// The looks of a weapon, in the order in which they are bought.
class WeaponCustomizable : public Customizable {
public:
    Ref<WeaponData> GetWeaponData() const { return weaponData; }
    const std::vector<Ref<WeaponCustomization>>& WeaponCustomizations() const { return weaponCustomizations; }
    Ref<AdvancedUnlockable> BelongsTo() const override;
    std::vector<Ref<Customization>> Customizations() const override {
        return {weaponCustomizations.begin(), weaponCustomizations.end()};
    }

private:
    Ref<WeaponData> weaponData;
    std::vector<Ref<WeaponCustomization>> weaponCustomizations;
    EDITOR_FIELDS(WeaponCustomizable, Customizable, weaponData, weaponCustomizations)
};

}  // namespace Zandrel
