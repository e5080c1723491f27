#pragma once

#include "engine/Controls.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

class BoosterBalance;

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

/// Says what boosters are for.
class BoostersExplanationButton : public Component {
protected:
    void OnCreated() override;

private:
    Ref<UIPopup> boosterExplanationPopupTemplate;
    EDITOR_FIELDS(BoostersExplanationButton, Component, boosterExplanationPopupTemplate)
};

}  // namespace Zandrel
