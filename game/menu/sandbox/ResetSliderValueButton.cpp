#include "engine/Controls.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Puts a slider back, as if the player had moved it.
class ResetSliderValueButton : public Component {
protected:
    void OnCreated() override { resetButton->onClick.Add(this, &ResetSliderValueButton::ResetValue); }

private:
    void ResetValue() { slider->SetValue(defaultValue); }
    Ref<Button> resetButton;
    Ref<Slider> slider;
    float defaultValue = 0;
    EDITOR_FIELDS(ResetSliderValueButton, Component, resetButton, slider, defaultValue)
};
COMPONENT(ResetSliderValueButton);

}  // namespace Zandrel
