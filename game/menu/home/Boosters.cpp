#include "engine/Controls.h"
#include "game/collection/balances/BoosterManagers.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/UIPopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

enum class BoosterType { LuckyOne, BlackBuster, ComboLord };
ENUM_NAMES(BoosterType, LuckyOne, BlackBuster, ComboLord)

/// Takes a booster along into the next round, or not.
class BoosterItem : public Component {
protected:
    void OnStarted() override;

private:
    BoosterBalance& Booster() const;
    void SetSelectedAndUpdateUI(bool selected);
    void OnToggleSelectBooster();

    Ref<Object> boosterCountBadge;
    Ref<Image> backgroundImage;
    Ref<Button> toggleSelectBoosterButton;
    Ref<Object> toggleSelectBoosterObject, plusIconObject;
    Ref<Label> boosterCountText;
    LocalizedString noBoostersMessage{"booster.none"};
    BoosterType boosterType{};
    Ref<Picture> selectedSprite, unselectedSprite;
    EDITOR_FIELDS(BoosterItem, Component, boosterCountBadge, backgroundImage, toggleSelectBoosterButton,
                  toggleSelectBoosterObject, plusIconObject, boosterCountText, noBoostersMessage, boosterType,
                  selectedSprite, unselectedSprite)
};
COMPONENT(BoosterItem);

/// Says what boosters are for.
class BoostersExplanationButton : public Component {
protected:
    void OnCreated() override;

private:
    Ref<UIPopup> boosterExplanationPopupTemplate;
    EDITOR_FIELDS(BoostersExplanationButton, Component, boosterExplanationPopupTemplate)
};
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
