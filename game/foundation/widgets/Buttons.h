#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// A button that can look and be disabled.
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
    Vec2 startingScale;
};

/// Lets the button beside it click.
class ButtonSound : public Component {
protected:
    void OnCreated() override;
    EDITOR_FIELDS(ButtonSound, Component)
};

/// Clicks on while it is held. The click of letting go comes as well.
class HoldableButton : public Button {
public:
    void ResetButton() { pointerDown = false; }

protected:
    void OnPressed(Vec2 place) override;
    void OnReleased(Vec2 place, bool inside) override;
    void OnLost() override;
    void OnFrame() override;

private:
    float initialTimeout = 0.5f, holdingTimeout = 0.1f;  // seconds
    EDITOR_FIELDS(HoldableButton, Button, initialTimeout, holdingTimeout)
    bool pointerDown = false;
    float timeoutTimer = 0;
    int popupsBelow = 0;
};

/// Opens a popup.
class UIPopupButton : public Component {
public:
    virtual void OnButtonPressed();

private:
    Ref<UIPopup> popup;
    EDITOR_FIELDS(UIPopupButton, Component, popup)
    OPERATIONS(OnButtonPressed)
};

}  // namespace Zandrel
