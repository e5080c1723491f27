#pragma once

#include "engine/Label.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Three, two, one: before a round goes on. Its animation says when the next number comes.
class CountdownOverlay : public UIPopup {
public:
    Event<> onCountdownCompleted;
    bool ShowAdditionalOverlays() const override { return false; }
    void ChangeTextEvent();

protected:
    void OnCreated() override;

private:
    void ShowCount();

    Ref<Label> numberLabel;
    EDITOR_FIELDS(CountdownOverlay, UIPopup, numberLabel)
    OPERATIONS(ChangeTextEvent)

    int count = 3;
};

}  // namespace Zandrel
