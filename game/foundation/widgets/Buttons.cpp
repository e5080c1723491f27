#include "game/foundation/widgets/Buttons.h"

#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"

namespace Zandrel {

COMPONENT(ButtonSound);
COMPONENT(HoldableButton);
COMPONENT(UIPopupButton);

// --- what a click does

void ButtonSound::OnCreated() {
    if (Ref<Toggle> toggle = object->Find<Toggle>())
        return toggle->onChanged.Add(For(this, [](bool) { Sounds()->PlayAudioClip(SoundsUI::Sound::Switch); }));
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
void HoldableButton::OnReleased(Vec2 place, bool clicks) {
    Button::OnReleased(place, clicks);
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
