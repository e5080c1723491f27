#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Lets the button or toggle beside it be heard.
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
    void OnReleased(Vec2 place, bool clicks) override;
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
