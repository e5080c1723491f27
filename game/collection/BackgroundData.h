#pragma once

#include "game/collection/Customizable.h"
#include "game/collection/TierData.h"

namespace Zandrel {

class BackgroundCustomization;
class BackgroundData;
class CustomizationTheme;

/// The sceneries that a player can choose from.
class BackgroundCustomizable : public Customizable {
public:
    const std::vector<Ref<BackgroundCustomization>>& BackgroundCustomizations() const {
        return backgroundCustomizations;
    }
    Ref<BackgroundData> GetBackgroundData() const { return backgroundData; }
    Ref<AdvancedUnlockable> BelongsTo() const override;
    std::vector<Ref<Customization>> Customizations() const override;

private:
    Ref<BackgroundData> backgroundData;
    std::vector<Ref<BackgroundCustomization>> backgroundCustomizations;
    EDITOR_FIELDS(BackgroundCustomizable, Customizable, backgroundData, backgroundCustomizations)
};

/// The one item that holds all sceneries.
class BackgroundData : public AdvancedUnlockable {
public:
    static inline StaticEvent<Ref<BackgroundData>> OnNewSelected;

    const std::vector<Ref<BackgroundCustomization>>& BackgroundCustomizations() const {
        return backgroundCustomizable->BackgroundCustomizations();
    }
    Ref<BackgroundCustomization> GetSelectedOrDefaultBackgroundCustomization() const;

    LocalizedString UnlockableName() const override { return backgroundName; }
    void SaveAsUnlocked() override;
    Ref<TierData> Tier() const override { return tier; }
    Ref<Customizable> GetCustomizable() const override { return backgroundCustomizable; }

protected:
    void RaiseNewSelected() override { OnNewSelected.Raise(this); }

private:
    LocalizedString backgroundName;
    Ref<TierData> tier;
    Ref<BackgroundCustomizable> backgroundCustomizable;
    EDITOR_FIELDS(BackgroundData, AdvancedUnlockable, backgroundName, tier, backgroundCustomizable)
};

}  // namespace Zandrel
