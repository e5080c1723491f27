#include "engine/Controls.h"
#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/menu/rewards/CurrencyDisplay.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// The score multiplier beside the balances.
class MultiplierLevelDisplay : public BalanceDisplay {
public:
    /// The way to its missions.
    void EnableMoreButton(bool enabled) override;

protected:
    void OnCreated() override;
    void OnActivated() override;

private:
    void UpdateMultiplierDisplay();
    CurrencyDisplay::Type type = CurrencyDisplay::Type::Menu;
    Ref<Animator> animator;
    Ref<Label> multiplierLevelText;
    Ref<Button> moreButton;
    Ref<Object> moreIcon;
    EDITOR_FIELDS(MultiplierLevelDisplay, Component, type, animator, multiplierLevelText, moreButton, moreIcon)
};
COMPONENT(MultiplierLevelDisplay);

void MultiplierLevelDisplay::OnCreated() { KeepUpToDate(this, &MultiplierLevelDisplay::UpdateMultiplierDisplay); }
void MultiplierLevelDisplay::OnActivated() {
    if (type == CurrencyDisplay::Type::Menu && animator) animator->SetTrigger("appear");
}
void MultiplierLevelDisplay::UpdateMultiplierDisplay() {
    Write(multiplierLevelText, "x " + std::to_string(MultiplierLevelManager::CurrentLevel()));
}
void MultiplierLevelDisplay::EnableMoreButton(bool enabled) {
    moreButton->SetEnabled(enabled);
    moreIcon->SetActive(enabled);
}

}  // namespace Zandrel
