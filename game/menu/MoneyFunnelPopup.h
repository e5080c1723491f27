#pragma once

#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// A popup that can say beforehand whether it has anything to offer.
class MoneyFunnelPopup : public UIPopup {
public:
    virtual bool CanBeShown() const { return true; }
    void CloseAndReject() { Close(); }

private:
    EDITOR_FIELDS(MoneyFunnelPopup, UIPopup)
    OPERATIONS(CloseAndReject)
};

}  // namespace Zandrel
