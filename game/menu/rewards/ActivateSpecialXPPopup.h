#pragma once

#include "engine/Controls.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Says whether star boxes fly now and until when, and brings them for half an hour for an advertisement.
class ActivateSpecialXPPopup : public OfferPopup {
public:
    bool ShowAdditionalOverlays() const override { return false; }
    void OnAdButtonClicked();
    void OnReconnectClicked();

protected:
    void OnCreated() override;

private:
    void UpdateContent();

    Ref<Object> panelRT, contentActive, contentInactive;
    float activeContentPanelHeight = 0, inactiveContentPanelHeight = 0;
    Ref<Label> statusLabel;
    Ref<Object> activeContentActivateButton, lockedOverlay;
    Ref<Label> unlockInfoText;
    LocalizedString unlockInfoStringL{"path.star_locked"};
    Ref<Object> notConnectedOverlay, maxLevelOverlay;
    Ref<Label> timerActive, timerInactive;
    LocalizedString activeTimerText{"star.active_until"}, inactiveTimerText{"star.inactive_until"};
    LocalizedString textXpActive{"path.star_active"}, textXpInactive{"path.star_inactive"};
    EDITOR_FIELDS(ActivateSpecialXPPopup, UIPopup, panelRT, contentActive, contentInactive, activeContentPanelHeight,
                  inactiveContentPanelHeight, statusLabel, activeContentActivateButton, lockedOverlay, unlockInfoText,
                  unlockInfoStringL, notConnectedOverlay, maxLevelOverlay, timerActive, timerInactive, activeTimerText,
                  inactiveTimerText, textXpActive, textXpInactive)
    OPERATIONS(OnAdButtonClicked, OnReconnectClicked)
};

}  // namespace Zandrel
