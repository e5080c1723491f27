#pragma once

#include "engine/Image.h"
#include "engine/Label.h"
#include "game/Zandrel.h"

namespace Zandrel {

class AnchorPosTweener;

/// The present combo: it jumps with every hit and slides in and out.
class ComboDisplay : public Component {
public:
    void ComboChanged(int combo, bool nudgeBackground);
    /// The look of a stage.
    void SetDisplay(Colour colour, float fontSize);
    /// Also while it is still on its way out.
    void Show();
    void Hide();
    Ref<Label> ComboLabel() const { return comboLabel; }

protected:
    void OnCreated() override;
    void OnActivated() override;

private:
    void ResetDisplay();

    Vec2 comboLabelMaxScale{-1.3f, 1.3f};
    float comboLabelAnimationDuration = 0.2f, backgroundXOffset = 0, backgroundAnimationDuration = 0.2f;
    Ref<Label> title, comboLabel;
    Ref<Image> background;
    EDITOR_FIELDS(ComboDisplay, Component, comboLabelMaxScale, comboLabelAnimationDuration, backgroundXOffset,
                  backgroundAnimationDuration, title, comboLabel, background)

    float initialFontSize = 0;
    Colour initialBackgroundColor;
    Vec2 backgroundPlace;
    Tween pop, nudge;
    bool isLeaving = false;
    Ref<AnchorPosTweener> anchorPosTweener;
};

}  // namespace Zandrel
