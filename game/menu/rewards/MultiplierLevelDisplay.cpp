#include "game/menu/rewards/MultiplierLevelDisplay.h"

#include "game/collection/goals/MultiplierLevelManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(MultiplierLevelDisplay);

void MultiplierLevelDisplay::OnCreated() {
    MultiplierLevelManager::onInitialized.Add(this, &MultiplierLevelDisplay::UpdateMultiplierDisplay);
    MultiplierLevelManager::onMultiplierLevelIncreased.Add(For(this, [this](int) { UpdateMultiplierDisplay(); }));
}
void MultiplierLevelDisplay::OnActivated() {
    if (type == CurrencyDisplay::Type::Menu && animator) animator->SetTrigger("appear");
    UpdateMultiplierDisplay();
}
void MultiplierLevelDisplay::UpdateMultiplierDisplay() {
    Write(multiplierLevelText, "x " + std::to_string(MultiplierLevelManager::CurrentLevel()));
}
void MultiplierLevelDisplay::EnableMoreButton(bool enabled) {
    moreButton->SetEnabled(enabled);
    moreIcon->SetActive(enabled);
}

}  // namespace Zandrel
