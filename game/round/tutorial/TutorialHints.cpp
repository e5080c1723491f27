#include "game/round/tutorial/TutorialHints.h"

#include "game/foundation/Timer.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(TapTutorialWithNumber);
COMPONENT(TutorialHintText);
COMPONENT(TextByTutorialInputMode);

using InputMode = TutorialManager::TutorialInputMode;

Tween Pulse(Ref<Object> text) {
    constexpr float kGrown = 1.1f, kSeconds = 3;
    return ScaleTo(text, {kGrown, kGrown}, kSeconds).With(Ease::InOutSine).BackAndForth();
}

// --- where to tap

void TapTutorialWithNumber::OnCreated() {
    defaultScaleX = object->Scale().x;
    defaultFingerNumberScaleX = fingerNumber->object->Scale().x;
    fingerNumber->SetText("2");
    SetInputMode(InputMode::Touch);
}

void TapTutorialWithNumber::SetInputMode(InputMode mode) {
    inputMode = mode;
    bool mouse = mode == InputMode::Mouse;
    finger->object->SetActive(!mouse);
    mouseLButton->object->SetActive(mouse);
    if (mouse) object->Find<Animator>()->SetClips(mouseOverride);
}

/// The number stays readable on a finger that points the other way, whose shadow falls where all do.
void TapTutorialWithNumber::SetMirrored(bool mirrored) {
    float side = mirrored ? -1.0f : 1.0f;
    object->SetScale({defaultScaleX * side, object->Scale().y});
    fingerNumber->object->SetScale({defaultFingerNumberScaleX * side, fingerNumber->object->Scale().y});
    if (Ref<Shadow> fingerShadow = finger->object->Find<Shadow>())
        fingerShadow->distance.x = std::copysign(fingerShadow->distance.x, side);
}

// --- words

void TutorialHintText::ShowHint(const LocalizedString& hint) {
    constexpr float kAppear = 2;
    object->SetActive(true);
    Write(object->Find<Label>(), hint);
    object->SetScale(1);
    activeTween.Kill();
    activeTween = Pulse(object);
    fade.Kill();
    SetAlpha(0);
    fade = ChangeValue(this, 0.0f, 1.0f, kAppear, [this](float alpha) { SetAlpha(alpha); });
}

void TutorialHintText::DismissHint() {
    constexpr float kDisappear = 0.5f;
    activeTween.Kill();
    fade.Kill();
    fade = ChangeValue(this, object->Tint().a, 0.0f, kDisappear, [this](float alpha) {
               SetAlpha(alpha);
           }).Then(For(this, [this] { object->SetActive(false); }));
}

void TextByTutorialInputMode::SetInputMode(InputMode mode) {
    Write(object->Find<Label>(), mode == InputMode::Mouse ? text_mouse : text_touch);
}

/// Shows one key after the other, for all that do the same.
class KeyIconSwitcher : public Component {
protected:
    void OnStarted() override { Show(); }
    void OnActivated() override {
        timer->onTimerExpired.Add(this, &KeyIconSwitcher::ShowNext);
        timer->StartTimer(delay);
    }
    void OnDeactivated() override {
        timer->ResetTimer();
        timer->onTimerExpired.Remove(this, &KeyIconSwitcher::ShowNext);
    }

private:
    void Show() {
        if (!keySprites.empty()) keyImage->picture = keySprites[currentIndex];
    }
    void ShowNext() {
        currentIndex = currentIndex + 1 < keySprites.size() ? currentIndex + 1 : 0;
        Show();
        timer->StartTimer(delay);
    }

    float delay = 1;  // seconds
    Ref<Timer> timer;
    Ref<Image> keyImage;
    std::vector<Ref<Picture>> keySprites;
    EDITOR_FIELDS(KeyIconSwitcher, Component, delay, timer, keyImage, keySprites)
    size_t currentIndex = 0;
};
COMPONENT(KeyIconSwitcher);

}  // namespace Zandrel
