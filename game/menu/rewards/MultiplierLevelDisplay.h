#pragma once

#include "engine/Controls.h"
#include "game/menu/rewards/CurrencyDisplay.h"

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

}  // namespace Zandrel
