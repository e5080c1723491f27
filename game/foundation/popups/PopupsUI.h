#pragma once

#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// The generic popups by what they are for.
class PopupsUI : public PrivateSingleton<PopupsUI> {
public:
    enum class Type {
        TextPopup,
        Unlocked,
        Countdown,
        CurrencyReward,
        Loading,
        WeaponUpgrade,
        ItemUnlocked,
        BoxUnlocked,
        BackgroundUnlocked
    };
    struct PopupUIData {
        Type type{};
        Ref<UIPopup> template_;
        RECORD_FIELDS(PopupUIData, type, template_)
    };
    /// Empty if there is none.
    static Ref<UIPopup> GetPopupUI(Type type);

private:
    std::vector<PopupUIData> popups;
    EDITOR_FIELDS(PopupsUI, PrivateSingleton<PopupsUI>, popups)
};
ENUM_NAMES(PopupsUI::Type, TextPopup, Unlocked, Countdown, CurrencyReward, Loading, WeaponUpgrade, ItemUnlocked,
           BoxUnlocked, BackgroundUnlocked)

}  // namespace Zandrel
