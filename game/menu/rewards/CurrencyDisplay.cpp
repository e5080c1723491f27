#include "game/menu/rewards/CurrencyDisplay.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/NotEnoughPopups.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(CurrencyDisplay);
COMPONENT(GoldDisplay);
COMPONENT(AbilityTokenDisplay);
COMPONENT(EvolutionTokenDisplay);
COMPONENT(EventCurrencyDisplay);
COMPONENT(RespawnKeysDisplay);
COMPONENT(LevelTicketDisplay);

// --- the value

void CurrencyDisplay::Show(int value) {
    displayValue = value;
    Write(valueAmountText, ExtensionMethods::FormatWithSeparators(value));
}

void CurrencyDisplay::ForceUpdate() {
    activeTween.Kill();
    Show(ReferenceValue());
    onCountCompleted.Raise();
}

void CurrencyDisplay::ValueChanged() {
    if (frozen) return;
    bool isSeen = type == Type::Menu || (parentCanvas && parentCanvas->IsEnabled());
    isSeen ? CountDisplayValue() : ForceUpdate();
}

void CurrencyDisplay::CountDisplayValue() {
    constexpr float kCountDuration = 1;
    activeTween.Kill();
    if (std::abs(ReferenceValue() - displayValue) < countTreshold) return ForceUpdate();
    activeTween = ChangeValue(this, displayValue, ReferenceValue(), kCountDuration, [this](int value) { Show(value); })
                      .With(Ease::OutQuad)
                      .InRealTime()  // the game may be paused
                      .Then(For(this, [this] { ForceUpdate(); }));
}

void CurrencyDisplay::FreezeDisplay(int initialValue, Ref<Component> holder) {
    activeTween.Kill();
    frozen = true;
    frozenBy = holder;
    Show(std::max(0, initialValue));  // what a reward brought may be spent before it is shown
}

void CurrencyDisplay::UnfreezeDisplay(Ref<Component> holder) {
    if (frozenBy && frozenBy != holder) return;
    frozen = false;
    ValueChanged();
}

void CurrencyDisplay::OnFrame() {
    if (frozen && !frozenBy) UnfreezeDisplay({});
}

// --- what surrounds it

void CurrencyDisplay::OnActivated() {
    if (animator && type == Type::Menu) animator->SetTrigger("appear");
    frozen = frozen && frozenBy;
    if (!frozen) ForceUpdate();
}

void CurrencyDisplay::PlayAttractionEffect() {
    if (animator) animator->SetTrigger("attraction_popup");
}

/// Without the way to the shop the plate ends behind its figure.
void CurrencyDisplay::EnableShopButton(bool enabled) {
    if (shopButton) shopButton->SetEnabled(enabled);
    object->SetPose(PosedBy::Touch, {});  // a balance can be read well also where it leads nowhere
    if (!shopIcon) return;
    if (shopIcon->IsActive() != enabled) {
        Rectangle place = object->GetRectangle();
        place.size.x += enabled ? shopIcon->GetRectangle().size.x : -shopIcon->GetRectangle().size.x;
        object->SetRectangle(place);
    }
    shopIcon->SetActive(enabled);
}

// --- what a tap on them opens

void GoldDisplay::OpenShopAtGold() { MenuScreenTabManager::LeadToShop(Shop::Section::Gold); }
void AbilityTokenDisplay::OpenAbilityTokenInfo() {
    DisplayManager::Instance()->CreatePopup(notEnoughAbilityTokenPopup).As<NotEnoughTokenPopup>()->SetOnlyInfoMode();
}
void EvolutionTokenDisplay::OpenEvolutionTokenInfo() {
    DisplayManager::Instance()->CreatePopup(notEnoughEvolutionTokenPopup).As<NotEnoughTokenPopup>()->SetOnlyInfoMode();
}
void EventCurrencyDisplay::MoreButton() { DisplayManager::Instance()->CreateTextPopup(noEventCurrencyMessage, true); }

// --- level tickets

void LevelTicketDisplay::OnStarted() { KeepUpToDate(this, &LevelTicketDisplay::UpdateTicketAmount); }
void LevelTicketDisplay::UpdateTicketAmount() {
    Write(levelTicketAmountLabel, std::to_string(LevelTicketManager::Instance()->Value()));
}

}  // namespace Zandrel
