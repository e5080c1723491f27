#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

class ExplanationPopup : public UIPopup {
public:
    bool ShowAdditionalOverlays() const override { return false; }
    EDITOR_FIELDS(ExplanationPopup, UIPopup)
};
class BoosterExplanationPopup : public ExplanationPopup {
    EDITOR_FIELDS(BoosterExplanationPopup, ExplanationPopup)
};

COMPONENT(ExplanationPopup);
COMPONENT(BoosterExplanationPopup);

}  // namespace Zandrel
