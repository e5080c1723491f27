#include "game/foundation/widgets/Buttons.h"

#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"

namespace Zandrel {

COMPONENT(ButtonDisabable);
COMPONENT(ButtonSound);
COMPONENT(HoldableButton);
COMPONENT(UIPopupButton);

// --- disabled

void ButtonDisabable::RememberScale() {
    if (rectTransform && startingScale.Length() < 1e-5f) startingScale = rectTransform->Scale();
}

/// At the first use, which may come before the object has ever been seen.
void ButtonDisabable::SetUp() {
    if (std::exchange(isInitialized, true)) return;
    if (!buttonImage) buttonImage = button->object->Find<Image>();
    defaultStyle = buttonImage->picture;
    RememberScale();
}

void ButtonDisabable::Apply(bool enabled) {
    SetUp();
    isDisabled = !enabled;
    buttonImage->picture = enabled ? defaultStyle : disabledStyle;
    button->SetEnabled(enabled);
    if (animator) animator->SetEnabled(enabled);
    if (shineEffect) shineEffect->SetEnabled(enabled);
}

void ButtonDisabable::DisableButton() {
    Apply(false);
    if (rectTransform) rectTransform->SetScale(startingScale);
}
void ButtonDisabable::EnableButton() { Apply(true); }

// --- what a click does

void ButtonSound::OnCreated() {
    object->Find<Button>()->onClick.Add(For(this, [] { Sounds()->PlayAudioClip(SoundsUI::Sound::Click); }));
}

void UIPopupButton::OnButtonPressed() { DisplayManager::Instance()->CreatePopup(popup); }

// --- held

void HoldableButton::OnPressed(Vec2 place) {
    Button::OnPressed(place);
    pointerDown = true;
    timeoutTimer = initialTimeout;
    popupsBelow = DisplayManager::Instance()->NumberOfPopupsShowing();
}
void HoldableButton::OnReleased(Vec2 place, bool inside) {
    Button::OnReleased(place, inside);
    ResetButton();
}
void HoldableButton::OnLost() {
    Button::OnLost();
    ResetButton();
}

void HoldableButton::OnFrame() {
    // Its own click may have opened one over it.
    bool covered = pointerDown && DisplayManager::Instance()->NumberOfPopupsShowing() != popupsBelow;
    if (!pointerDown || covered || !CanBeUsed()) return ResetButton();
    timeoutTimer -= Clock::Delta();
    if (timeoutTimer > 0) return;
    timeoutTimer = holdingTimeout;
    Click();
}

}  // namespace Zandrel
