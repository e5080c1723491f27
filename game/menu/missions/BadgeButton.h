#pragma once

#include "engine/Label.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Opens a popup, and says how many rewards wait behind it.
class BadgeButton : public Component {
public:
    void ButtonClicked();

protected:
    void OnStarted() override;
    virtual int GetNotificationAmount() const = 0;

private:
    void UpdateBadge();
    Ref<UIPopup> popup;
    Ref<Object> badge;
    Ref<Label> notificationLabel;
    EDITOR_FIELDS(BadgeButton, Component, popup, badge, notificationLabel)
    OPERATIONS(ButtonClicked)
};

}  // namespace Zandrel
