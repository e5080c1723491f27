#pragma once

#include "engine/Label.h"
#include "game/foundation/Timer.h"
#include "game/foundation/popups/DisplayManager.h"
#include "morvique/Localizers.h"

namespace Zandrel {

/// A few words that a tap closes.
class TextPopupUI : public UIPopup {
public:
    virtual Ref<TextPopupUI> Initialize(LocalizedString text, bool removeable) {
        return Initialize(text.Value(), removeable);
    }
    virtual Ref<TextPopupUI> Initialize(const std::string& text, bool removeable);
    Ref<TextPopupUI> SetErrorPanel();
    Ref<TextPopupUI> SetSuccessPanel();

private:
    Ref<Button> screenButton;
    Ref<Label> textLabel;
    Ref<Image> panel;
    Ref<Picture> errorPanel, successPanel;
    Ref<Sound> successSound;
    EDITOR_FIELDS(TextPopupUI, UIPopup, screenButton, textLabel, panel, errorPanel, successPanel, successSound)
};

/// A question with yes and no.
class ConfirmPopup : public UIPopup {
public:
    void Initialize(Callback<bool> answered, LocalizedString message);
    void OnYesButtonClick() { Answer(true); }
    void OnNoButtonClick() { Answer(false); }

private:
    void Answer(bool yes);

    Ref<UITextLocalizer> messageTextLocalizer;
    EDITOR_FIELDS(ConfirmPopup, UIPopup, messageTextLocalizer)
    OPERATIONS(OnYesButtonClick, OnNoButtonClick)
    Callback<bool> callback;
};

/// Shows that something takes a moment. Who opens it closes it.
class LoadingPopup : public UIPopup {
public:
    bool ShowAdditionalOverlays() const override { return false; }
    /// An empty text hides the label.
    Ref<LoadingPopup> UpdateText(LocalizedString text);

private:
    Ref<Label> label;
    EDITOR_FIELDS(LoadingPopup, UIPopup, label)
};

class ExplanationPopup : public UIPopup {
public:
    bool ShowAdditionalOverlays() const override { return false; }
    EDITOR_FIELDS(ExplanationPopup, UIPopup)
};
class BoosterExplanationPopup : public ExplanationPopup {
    EDITOR_FIELDS(BoosterExplanationPopup, ExplanationPopup)
};

/// Closes the popup beside it when its time is up.
class TimerPopup : public Component {
public:
    void StopTimer();

protected:
    void OnStarted() override;

private:
    void ShowTime(const std::string& time);
    void OnExpired() { object->Find<UIPopup>()->Close(); }

    Ref<Timer> timer;
    Ref<Object> timerTag;
    Ref<Label> timerLabel;
    EDITOR_FIELDS(TimerPopup, Component, timer, timerTag, timerLabel)
};

/// Lets the time of a popup be heard.
class PopupTickSound : public Component {
public:
    void StopTickSound() { ticking.Stop(); }

protected:
    void OnStarted() override { ticking = Tick(); }

private:
    Routine Tick();

    Ref<Sound> tickSound;
    float tickSoundInterval = 1;
    EDITOR_FIELDS(PopupTickSound, Component, tickSound, tickSoundInterval)
    Routine ticking;
};

/// One of several popups that open one after the other.
struct PopupQueueItem {
    Ref<UIPopup> Popup;
    std::function<void(Ref<UIPopup>)> InitFunction;  ///< fills it
    std::string Tag;
};

/// Opens popups one after the other; each one has to be gone first.
struct PopupSequence {
    static Routine Show(Component& caller, std::vector<PopupQueueItem> items);
};

}  // namespace Zandrel
