#pragma once

#include "engine/Label.h"
#include "game/collection/RewardType.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Says that a currency is missing, or only what it is for, and leads to where it is earned.
class NotEnoughTokenPopup : public UIPopup {
public:
    void SetNotEnoughMode();
    void SetOnlyInfoMode();
    void GoToGamemode();

protected:
    virtual Gamemode EarnedIn() const = 0;

private:
    Ref<Label> popupText;
    LocalizedString notEnoughStringL, onlyInfoStringL;
    EDITOR_FIELDS(NotEnoughTokenPopup, UIPopup, popupText, notEnoughStringL, onlyInfoStringL)
    OPERATIONS(GoToGamemode)
};

class NotEnoughAbilityTokenPopup : public NotEnoughTokenPopup {
protected:
    Gamemode EarnedIn() const override { return Gamemode::Challenge; }
    EDITOR_FIELDS(NotEnoughAbilityTokenPopup, NotEnoughTokenPopup)
};
class NotEnoughEvolutionTokenPopup : public NotEnoughTokenPopup {
protected:
    Gamemode EarnedIn() const override { return Gamemode::ComboMode; }
    EDITOR_FIELDS(NotEnoughEvolutionTokenPopup, NotEnoughTokenPopup)
};

/// Leads to the gold of the shop.
class NotEnoughGoldPopup : public UIPopup {
public:
    void ShopButton();

protected:
    void OnCreated() override;

private:
    EDITOR_FIELDS(NotEnoughGoldPopup, UIPopup)
    OPERATIONS(ShopButton)
};

}  // namespace Zandrel
