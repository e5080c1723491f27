#pragma once

#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/popups/BalanceDisplay.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Shows a balance and counts it up or down when it changes. Reward screens freeze it at what was there before, let
/// particles fly to it, and release it again. The last one to freeze it holds it: nobody else can release it, and when
/// its holder has gone it is free.
class CurrencyDisplay : public BalanceDisplay {
public:
    enum class Type { Menu, Overlay };
    Event<> onCountCompleted;  ///< it shows what the player has, at once or after counting

    void FreezeDisplay(int initialValue, Ref<Component> holder);
    void UnfreezeDisplay(Ref<Component> holder);
    Ref<Object> GetAttractionTarget() const { return attractionTarget; }
    void PlayAttractionEffect();
    void EnableShopButton(bool enabled) override;
    void ValueChanged();

protected:
    virtual int ReferenceValue() const = 0;
    void OnActivated() override;
    void OnFrame() override;

private:
    void ForceUpdate();
    void CountDisplayValue();
    void Show(int value);

    Type type = Type::Menu;
    Ref<Canvas> parentCanvas;
    int countTreshold = 10;
    Ref<Label> valueAmountText;
    Ref<Object> attractionTarget;
    Ref<Animator> animator;
    Ref<Object> shopIcon;
    Ref<Button> shopButton;
    EDITOR_FIELDS(CurrencyDisplay, Component, type, parentCanvas, countTreshold, valueAmountText, attractionTarget,
                  animator, shopIcon, shopButton)

    bool frozen = false;
    Ref<Component> frozenBy;
    int displayValue = 0;
    Tween activeTween;
};
ENUM_NAMES(CurrencyDisplay::Type, Menu, Overlay)

/// The same over one of the currencies.
template <class TManager>
class CurrencyDisplayOf : public CurrencyDisplay {
protected:
    int ReferenceValue() const override { return TManager::Instance() ? TManager::Instance()->Value() : 0; }
    void OnCreated() override { TManager::onValueChanged.Add(this, &CurrencyDisplayOf::ValueChanged); }
};

class GoldDisplay : public CurrencyDisplayOf<GoldManager> {
public:
    void OpenShopAtGold();

private:
    EDITOR_FIELDS(GoldDisplay, CurrencyDisplay)
    OPERATIONS(OpenShopAtGold)
};

class AbilityTokenDisplay : public CurrencyDisplayOf<AbilityTokenManager> {
public:
    void OpenAbilityTokenInfo();

private:
    Ref<UIPopup> notEnoughAbilityTokenPopup;
    EDITOR_FIELDS(AbilityTokenDisplay, CurrencyDisplay, notEnoughAbilityTokenPopup)
    OPERATIONS(OpenAbilityTokenInfo)
};

class EvolutionTokenDisplay : public CurrencyDisplayOf<EvolutionTokenManager> {
public:
    void OpenEvolutionTokenInfo();

private:
    Ref<UIPopup> notEnoughEvolutionTokenPopup;
    EDITOR_FIELDS(EvolutionTokenDisplay, CurrencyDisplay, notEnoughEvolutionTokenPopup)
    OPERATIONS(OpenEvolutionTokenInfo)
};

class EventCurrencyDisplay : public CurrencyDisplayOf<EventCurrencyManager> {
public:
    void MoreButton();

private:
    LocalizedString noEventCurrencyMessage;
    EDITOR_FIELDS(EventCurrencyDisplay, CurrencyDisplay, noEventCurrencyMessage)
    OPERATIONS(MoreButton)
};

class RespawnKeysDisplay : public CurrencyDisplayOf<RespawnKeyManager> {
    EDITOR_FIELDS(RespawnKeysDisplay, CurrencyDisplay)
};

/// Level tickets in plain figures.
class LevelTicketDisplay : public Component {
protected:
    void OnStarted() override;

private:
    void UpdateTicketAmount();
    Ref<Label> levelTicketAmountLabel;
    EDITOR_FIELDS(LevelTicketDisplay, Component, levelTicketAmountLabel)
};

}  // namespace Zandrel
