#include "game/round/CountdownOverlay.h"

#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(CountdownOverlay);

void CountdownOverlay::OnCreated() {
    UIPopup::OnCreated();
    ShowCount();
}

void CountdownOverlay::ShowCount() { LanguageTextFixer::SetTextLanguageAware(numberLabel, std::to_string(count)); }

void CountdownOverlay::ChangeTextEvent() {
    count--;
    ShowCount();
    if (count > 0) return;
    Close();
    onCountdownCompleted.Raise();
}

}  // namespace Zandrel
