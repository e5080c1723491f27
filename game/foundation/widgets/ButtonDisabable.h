#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// A button that can look and be disabled. Its dark texts are light as long, to be read on the dark plate.
class ButtonDisabable : public Component {
public:
    virtual void DisableButton();
    virtual void EnableButton();
    bool IsDisabled() const { return isDisabled; }
    Ref<Button> GetButton() const { return button; }
    Ref<Image> ButtonImage() const { return buttonImage; }

protected:
    void OnCreated() override { RememberScale(); }

private:
    void SetUp();
    void RememberScale();
    void Apply(bool enabled);

    Ref<Picture> disabledStyle;
    Ref<Button> button;
    Ref<Image> buttonImage;
    Ref<Animator> animator;  // stands still while it is disabled
    Ref<Shine> shineEffect;
    Ref<Object> rectTransform;
    EDITOR_FIELDS(ButtonDisabable, Component, disabledStyle, button, buttonImage, animator, shineEffect, rectTransform)

    bool isDisabled = false, isInitialized = false;
    Ref<Picture> defaultStyle;
    std::vector<std::pair<Ref<Label>, Colour>> darkTexts;
    Vec2 startingScale;
};

}  // namespace Zandrel
