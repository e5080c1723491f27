#pragma once

#include "game/collection/BackgroundData.h"

namespace Zandrel {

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
