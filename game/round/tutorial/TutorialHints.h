#pragma once

#include "engine/Image.h"
#include "engine/Label.h"
#include "game/foundation/widgets/Hints.h"
#include "game/round/tutorial/TutorialManager.h"

namespace Zandrel {

/// What is to be read grows and shrinks, until the tween is killed.
Tween Pulse(Ref<Object> text);

/// A finger with its number that shows where to tap, or the key to press.
class TapTutorialWithNumber : public TapTutorial {
public:
    void SetInputMode(TutorialManager::TutorialInputMode mode);
    // For which hand it stands; a key looks the same in both.
    void Right() { SetMirrored(false); }
    void Left() { SetMirrored(inputMode == TutorialManager::TutorialInputMode::Touch); }

protected:
    void OnCreated() override;

private:
    void SetMirrored(bool mirrored);

    Ref<Image> finger, mouseLButton;
    Ref<Label> fingerNumber;
    Ref<Clips> mouseOverride;
    EDITOR_FIELDS(TapTutorialWithNumber, TapTutorial, finger, fingerNumber, mouseLButton, mouseOverride)

    float defaultScaleX = 1, defaultFingerNumberScaleX = 1;
    TutorialManager::TutorialInputMode inputMode = TutorialManager::TutorialInputMode::Touch;
};

/// A word of advice that appears slowly and pulses.
class TutorialHintText : public Component {
public:
    void ShowHint(const LocalizedString& hint);
    void DismissHint();

private:
    void SetAlpha(float alpha) { object->SetTint(object->Tint().WithAlpha(alpha)); }
    EDITOR_FIELDS(TutorialHintText, Component)
    Tween activeTween, fade;
};

/// Words for fingers, and others for the mouse.
class TextByTutorialInputMode : public Component {
public:
    void SetInputMode(TutorialManager::TutorialInputMode mode);

private:
    LocalizedString text_touch, text_mouse;
    EDITOR_FIELDS(TextByTutorialInputMode, Component, text_touch, text_mouse)
};

}  // namespace Zandrel
