#include "game/round/CountdownOverlay.h"

#include "game/foundation/popups/DisplayManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(CountdownOverlay);

Ref<CountdownOverlay> CountdownOverlay::Before(Callback<> next) {
    auto countdown = DisplayManager::Instance()->CreatePopup<CountdownOverlay>(PopupsUI::Type::Countdown);
    countdown ? countdown->onCountdownCompleted.Add(Always([next] { next(); })) : next();
    return countdown;
}

void CountdownOverlay::OnCreated() {
    UIPopup::OnCreated();
    ShowCount();
}

void CountdownOverlay::ShowCount() { Write(numberLabel, std::to_string(count)); }

void CountdownOverlay::ChangeTextEvent() {
    count--;
    ShowCount();
    if (count > 0) return;
    Close();
    onCountdownCompleted.Raise();
}

}  // namespace Zandrel
