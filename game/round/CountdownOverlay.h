#pragma once

#include "engine/Label.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Three, two, one: before a game goes on. Its animation says when the next number comes.
class CountdownOverlay : public UIPopup {
public:
    /// Opens one over all that is there. Without a template it is over at once.
    static Ref<CountdownOverlay> Before(Callback<> next);
    Event<> onCountdownCompleted;
    bool ShowAdditionalOverlays() const override { return false; }
    bool BlursWhatIsBelow() const override { return false; }  // the player looks where the boxes are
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
