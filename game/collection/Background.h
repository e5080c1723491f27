#pragma once

#include "engine/Controls.h"
#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BackgroundData.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

/// Knows which scenery the player has chosen, and tells when that changes.
class BackgroundManager : public SingletonDDOL<BackgroundManager>, public IPreloadable {
public:
    static inline StaticEvent<Ref<BackgroundCustomization>> OnBackgroundCustomizationChanged;
    Ref<BackgroundCustomization> CurrentCustomization;  ///< empty until the save is settled
    void RefreshCurrentCustomization();

    Routine InvokeLoadable() override { return Initialize(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.Managers.BackgroundManager"; }

protected:
    void OnCreated() override;

private:
    Routine Initialize();
    void OnNewBackgroundSelected(Ref<BackgroundData>) { RefreshCurrentCustomization(); }
    void OnBackgroundCustomizationSelected(Ref<BackgroundCustomization>) { RefreshCurrentCustomization(); }
    EDITOR_FIELDS(BackgroundManager, SingletonDDOL<BackgroundManager>)
    bool taskFinished = false;
};

/// One of the two layers behind everything. One of them takes the colours that the game shows, the colour target.
class Background : public Component {
public:
    static inline PerRun<Ref<Background>> ColorTarget;
    static inline StaticEvent<> OnColorTargetChanged;

    Ref<Image> GameBackground() const { return background; }
    bool IsBaseLayerInsteadOfGridLayer() const { return isBaseLayerInsteadOfGridLayer; }
    void UpdateColorTarget(Ref<BackgroundCustomization> customization);
    void FadeColor(Colour colour, float duration, bool keepAlpha);
    void SetColor(Colour colour) {
        activeTween.Kill();
        background->colour = colour;
    }
    void ResetColor() { FadeColor(initialColor, 1, false); }
    void ChangeBackground(Ref<Picture> picture) { background->picture = picture; }
    void ChangeInitialColor(Colour colour) { SetColor(initialColor = colour); }

protected:
    void OnCreated() override { initialColor = background->colour; }

private:
    Ref<Image> background;
    bool isBaseLayerInsteadOfGridLayer = false;
    EDITOR_FIELDS(Background, Component, background, isBaseLayerInsteadOfGridLayer)

    Colour initialColor;
    Tween activeTween;
};

/// Dresses a layer in the chosen scenery.
class BackgroundChangerBase : public Component {
protected:
    void OnCreated() override { background = object->Find<Background>(); }
    virtual void ApplyBackground(Ref<BackgroundCustomization> customization);
    /// Of the layer when nothing colours it.
    virtual Colour RestingColor(const BackgroundCustomization& customization) const;
    Ref<Background> background;

private:
    EDITOR_FIELDS(BackgroundChangerBase, Component)
};

class BackgroundChanger : public BackgroundChangerBase {
protected:
    void OnCreated() override;
    void ApplyBackground(Ref<BackgroundCustomization> customization) override;

private:
    EDITOR_FIELDS(BackgroundChanger, BackgroundChangerBase)
};

}  // namespace Zandrel
