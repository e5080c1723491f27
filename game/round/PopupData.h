#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class Popup;

/// What floats up where something happened.
enum class PopupType { None, Score, Coins, Combo, CountCombo, Powerup, Special, SpecialXP };
ENUM_NAMES(PopupType, None, Score, Coins, Combo, CountCombo, Powerup, Special, SpecialXP)

/// A wish for such a popup. Of all that a box has collected when it dies, only the most important one is shown.
struct PopupData {
    explicit PopupData(PopupType type) : type(type) {}

    PopupType type;
    std::function<void(Ref<Popup>)> InitFunction;  ///< fills the popup
    Vec2 position;
    PopupData& SetTextPopup(const std::string& text);
};

}  // namespace Zandrel
