#include "game/foundation/widgets/ButtonDisabable.h"

namespace Zandrel {

COMPONENT(ButtonDisabable);

void ButtonDisabable::RememberScale() {
    if (rectTransform && startingScale.Length() < 1e-5f) startingScale = rectTransform->Scale();
}

/// At the first use, which may come before the object has ever been seen.
void ButtonDisabable::SetUp() {
    if (std::exchange(isInitialized, true)) return;
    if (!buttonImage) buttonImage = button->object->Find<Image>();
    defaultStyle = buttonImage->picture;
    for (Ref<Label> text : buttonImage->object->FindAllInChildren<Label>(true)) {
        if (text->colour.g < 0.5f) darkTexts.emplace_back(text, text->colour);
    }
    RememberScale();
}

void ButtonDisabable::Apply(bool enabled) {
    constexpr Colour kLight{1, 0.957f, 0.863f, 1};
    SetUp();
    isDisabled = !enabled;
    buttonImage->picture = enabled ? defaultStyle : disabledStyle;
    for (auto& [text, colour] : darkTexts) {
        if (text) text->SetColour(enabled ? colour : kLight);
    }
    button->SetEnabled(enabled);
    if (animator) animator->SetEnabled(enabled);
    if (shineEffect) shineEffect->SetEnabled(enabled);
}

void ButtonDisabable::DisableButton() {
    Apply(false);
    if (rectTransform) rectTransform->SetScale(startingScale);
}
void ButtonDisabable::EnableButton() { Apply(true); }

}  // namespace Zandrel
