#pragma once

#include "game/collection/Unlockable.h"

namespace Zandrel {

class AdvancedUnlockable;
class Customizable;
class Levelable;
class TierData;

/// One look of a main item: a skin, a scenery. The default one comes with the item and has no key of its own.
class Customization : public Unlockable {
public:
    virtual Ref<Customizable> GetCustomizable() const = 0;
    Ref<AdvancedUnlockable> BelongsTo() const;
    bool IsDefaultItem() const { return defaultItem; }

    LocalizedString UnlockableName() const override;
    bool IsUnlocked() const override;
    /// Unlocks a locked main item as well, which then wears its default look. This one isn't put on.
    void SaveAsUnlocked() override;
    /// Whether its main item wears it.
    bool IsCustomizationSelected() const;
    bool IsSelected() const override { return IsCustomizationSelected(); }
    void SaveAsSelected() override;
    std::vector<Key> GetKeys() const override;

    int ItemPrice() const override { return itemPrice; }
    Ref<LimitedEventData> OnlyAvailableDuringEventData() const override { return onlyAvailableDuringEventData; }
    bool CanBuyUnlockable() const override;
    int AdsToWatch() const override { return adsToWatch; }
    int CurrentWatchedAds() const override;
    void SetAdsToWatch(int ads) override { adsToWatch = ads; }
    void SaveCurrentWatchedAds(int watched) override;

protected:
    virtual void RaiseNewUnlocked() = 0;
    virtual void RaiseNewSelected() = 0;

private:
    Key UnlockedKey() const;
    Key SelectedKey() const;
    Key AdsCountKey() const;

    int itemPrice = 0;
    int adsToWatch = 0;
    bool defaultItem = false;
    Ref<LimitedEventData> onlyAvailableDuringEventData;
    EDITOR_FIELDS(Customization, Unlockable, itemPrice, adsToWatch, defaultItem, onlyAvailableDuringEventData)
};

/// The looks of a main item in their order.
class Customizable : public Asset {
public:
    virtual Ref<AdvancedUnlockable> BelongsTo() const = 0;
    virtual std::vector<Ref<Customization>> Customizations() const = 0;
    Ref<Customization> GetSelectedCustomization() const;
    Ref<Customization> GetSelectedOrDefaultCustomization() const;
    /// Empty at the ends of the list.
    Ref<Customization> GetCustomizationBefore(Ref<Customization> customization) const;
    Ref<Customization> GetCustomizationAfter(Ref<Customization> customization) const;
    /// By id; -1 if it isn't there.
    int GetCustomizationPosition(Ref<Customization> customization) const;

    Ref<Picture> PreviewImage() const { return GetSelectedOrDefaultCustomization()->PreviewImage(); }
    float PreviewImageRotation() const { return GetSelectedOrDefaultCustomization()->PreviewImageRotation(); }
    Vec2 DropshadowEffectDistance() const { return GetSelectedOrDefaultCustomization()->DropshadowEffectDistance(); }
    Ref<Clips> PreviewAnimation() const { return GetSelectedOrDefaultCustomization()->PreviewAnimation(); }

private:
    Ref<Customization> Neighbour(Ref<Customization> customization, int step) const;
    EDITOR_FIELDS(Customizable, Asset)
};

/// A main item: a weapon, a kind of box, the scenery.
class AdvancedUnlockable : public Unlockable {
public:
    virtual Ref<TierData> Tier() const = 0;
    virtual Ref<Customizable> GetCustomizable() const = 0;
    virtual Ref<Levelable> GetLevelable() const { return {}; }
    virtual Ref<Levelable> GetAbilityLevelable() const { return {}; }

    /// Empty while it is locked.
    Ref<Customization> GetSelectedCustomization() const;
    Ref<Customization> GetDefaultCustomization() const;
    Ref<Customization> GetSelectedOrDefaultCustomization() const;

    bool IsUnlocked() const override;
    /// Also unlocks and selects its default look.
    void SaveAsUnlocked() override;
    bool IsSelected() const override { return false; }
    void SaveAsSelected() override;
    std::vector<Key> GetKeys() const override;

    Ref<Picture> PreviewImage() const override { return GetSelectedOrDefaultCustomization()->PreviewImage(); }
    float PreviewImageRotation() const override { return GetSelectedOrDefaultCustomization()->PreviewImageRotation(); }
    Vec2 DropshadowEffectDistance() const override {
        return GetSelectedOrDefaultCustomization()->DropshadowEffectDistance();
    }
    Ref<Clips> PreviewAnimation() const override { return GetSelectedOrDefaultCustomization()->PreviewAnimation(); }

protected:
    virtual void RaiseNewSelected() = 0;

private:
    void OnCustomizationSelected(Ref<Unlockable> selected);

    // Filled when first asked for; the selected one follows every selection from then on.
    mutable Ref<Customization> cachedSelected, cachedDefault;
    EDITOR_FIELDS(AdvancedUnlockable, Unlockable)
};

}  // namespace Zandrel
