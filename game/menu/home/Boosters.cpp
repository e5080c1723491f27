#include "game/menu/home/Boosters.h"

#include "game/collection/balances/BoosterManagers.h"
#include "game/foundation/popups/DisplayManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(BoosterItem);
COMPONENT(BoostersExplanationButton);

BoosterBalance& BoosterItem::Booster() const {
    switch (boosterType) {
        case BoosterType::LuckyOne: return *LuckyOneManager::Instance();
        case BoosterType::BlackBuster: return *BlackBusterManager::Instance();
        default: return *ComboLordManager::Instance();
    }
}

void BoosterItem::OnStarted() {
    int count = Booster().Value();
    Write(boosterCountText, std::to_string(count));
    plusIconObject->SetActive(count == 0);
    boosterCountBadge->SetActive(count > 0);
    if (count == 0) Booster().SetShouldUseBooster(false);
    SetSelectedAndUpdateUI(Booster().IsBoosterSelected());
    toggleSelectBoosterButton->onClick.Add(For(this, [this] { OnToggleSelectBooster(); }));
}

void BoosterItem::SetSelectedAndUpdateUI(bool selected) {
    toggleSelectBoosterObject->SetActive(selected);
    backgroundImage->picture = selected ? selectedSprite : unselectedSprite;
}

void BoosterItem::OnToggleSelectBooster() {
    if (Booster().Value() <= 0) {
        DisplayManager::Instance()->CreateTextPopup(noBoostersMessage, true);
        return;
    }
    Booster().SetShouldUseBooster(!Booster().IsBoosterSelected());
    SetSelectedAndUpdateUI(Booster().IsBoosterSelected());
}

void BoostersExplanationButton::OnCreated() {
    object->Find<Button>()->onClick.Add(
        For(this, [this] { DisplayManager::Instance()->CreatePopup(boosterExplanationPopupTemplate); }));
}

}  // namespace Zandrel
