#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class WeaponData;

/// The weapons of a path in the order in which they are unlocked.
class WeaponPathOrderData : public Asset {
public:
    const std::vector<Ref<WeaponData>>& Order() const { return order; }
    bool AllPreviousWeaponsUnlocked(Ref<WeaponData> weapon) const;
    /// The first one that needs exactly this player level; empty if there is none.
    Ref<WeaponData> TryGetWeaponByLevel(int level) const;

private:
    std::vector<Ref<WeaponData>> order;
    EDITOR_FIELDS(WeaponPathOrderData, Asset, order)
};

}  // namespace Zandrel
