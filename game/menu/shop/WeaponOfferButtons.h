#pragma once

#include "game/menu/shop/ButtonIAP.h"

namespace Zandrel {

class WeaponData;

/// A weapon for money has two buttons: one with its price, and one with the lower price of a running offer and its
/// time.
struct WeaponOfferButtons {
    Ref<ButtonIAP> normal, offer;
    Ref<Label> timeLeft;
    /// Shows the one that holds; none for a weapon that the player has.
    void Show(Ref<WeaponData> weapon);
    void Hide();
    static bool HasOffer(Ref<WeaponData> weapon);
};

}  // namespace Zandrel
