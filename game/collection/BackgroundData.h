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

/// One scenery: a sky and the lights drawn over it. One of the two layers takes the colours of the round.
class BackgroundCustomization : public Customization {
public:
    static inline StaticEvent<Ref<BackgroundCustomization>> OnNewUnlocked, OnNewSelected;

    Ref<BackgroundData> GetBackgroundData() const { return backgroundCustomizable->GetBackgroundData(); }
    LocalizedString UnlockedNameL() const { return unlockedNameL; }
    Ref<Picture> BaseLayerSprite() const { return baseLayerSprite; }
    Ref<Picture> GridLayerSprite() const { return gridLayerSprite; }
    bool ChangeColorOfBaseLayerInsteadOfGridLayer() const { return changeColorOfBaseLayerInsteadOfGridLayer; }
    Colour NoComboColor() const { return noComboColor; }
    Colour SandboxColor() const { return sandboxColor; }
    Ref<CustomizationTheme> Theme() const { return theme; }

    Ref<Customizable> GetCustomizable() const override { return backgroundCustomizable; }
    LocalizedString SpecialUnlockConditionInfo() const override { return eventLockedReasonL; }
    Ref<Picture> PreviewImage() const override { return baseLayerSprite; }

protected:
    void RaiseNewUnlocked() override { OnNewUnlocked.Raise(this); }
    void RaiseNewSelected() override { OnNewSelected.Raise(this); }

private:
    Ref<BackgroundCustomizable> backgroundCustomizable;
    LocalizedString unlockedNameL, eventLockedReasonL;
    Ref<Picture> baseLayerSprite, gridLayerSprite;
    bool changeColorOfBaseLayerInsteadOfGridLayer = false;
    Colour noComboColor, sandboxColor;
    Ref<CustomizationTheme> theme;
    EDITOR_FIELDS(BackgroundCustomization, Customization, backgroundCustomizable, unlockedNameL, eventLockedReasonL,
                  baseLayerSprite, gridLayerSprite, changeColorOfBaseLayerInsteadOfGridLayer, noComboColor,
                  sandboxColor, theme)
};

}  // namespace Zandrel
