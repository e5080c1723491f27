#include "game/foundation/popups/GenericPopups.h"

#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(TextPopupUI);
COMPONENT(ConfirmPopup);
COMPONENT(LoadingPopup);
COMPONENT(ExplanationPopup);
COMPONENT(BoosterExplanationPopup);
COMPONENT(TimerPopup);
COMPONENT(PopupTickSound);

Ref<TextPopupUI> TextPopupUI::Initialize(const std::string& text, bool removeable) {
    LanguageTextFixer::SetTextLanguageAware(textLabel, text);
    if (!removeable) screenButton->SetEnabled(false);
    return this;
}
Ref<TextPopupUI> TextPopupUI::SetErrorPanel() {
    panel->picture = errorPanel;
    return this;
}
Ref<TextPopupUI> TextPopupUI::SetSuccessPanel() {
    Sounds()->PlayAudioClip(successSound);
    panel->picture = successPanel;
    return this;
}

void ConfirmPopup::Initialize(Callback<bool> answered, LocalizedString message) {
    callback = std::move(answered);
    messageTextLocalizer->SetLocalizedString(message);
}
/// Two fingers may press both buttons: the first one counts.
void ConfirmPopup::Answer(bool yes) {
    if (object->IsBeingDestroyed()) return;
    Close();
    callback(yes);
}

Ref<LoadingPopup> LoadingPopup::UpdateText(LocalizedString text) {
    label->object->SetActive(static_cast<bool>(text));
    if (text) LanguageTextFixer::SetTextLanguageAware(label, text.Value());
    return this;
}

// --- time

void TimerPopup::OnStarted() {
    timer->onTimerUpdated.Add(this, &TimerPopup::ShowTime);
    timer->onTimerExpired.Add(this, &TimerPopup::OnExpired);
    timer->StartTimer();
}
void TimerPopup::ShowTime(const std::string& time) { LanguageTextFixer::SetTextLanguageAware(timerLabel, time); }
void TimerPopup::StopTimer() {
    timer->ResetTimer();
    timer->onTimerUpdated.Remove(this, &TimerPopup::ShowTime);
    timer->onTimerExpired.Remove(this, &TimerPopup::OnExpired);
    Destroy(timerTag);
}

Routine PopupTickSound::Tick() {
    while (true) {
        co_await Seconds(tickSoundInterval);
        Sounds()->PlayAudioClip(tickSound, 0.5f);
    }
}

// --- how others open them

Ref<TextPopupUI> DisplayManager::CreateTextPopup(const std::string& text, bool removeable) {
    return CreatePopup<TextPopupUI>(PopupsUI::Type::TextPopup)->Initialize(text, removeable);
}
void DisplayManager::ShowConnectionErrorPopup() { CreateTextPopup(connectionErrorL.Value(), true)->SetErrorPanel(); }

Routine PopupSequence::Show(Component&, std::vector<PopupQueueItem> items) {
    for (const PopupQueueItem& item : items) {
        Ref<UIPopup> popup = DisplayManager::Instance()->CreatePopup(item.Popup);
        if (popup && item.InitFunction) item.InitFunction(popup);
        co_await Until([popup] { return !popup; });  // closed, or removed with all others
    }
}

}  // namespace Zandrel
