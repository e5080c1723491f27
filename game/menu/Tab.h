#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// The screens of the menu.
enum class Tab { None = 0, Menu = 1, WeaponPath = 2, Shop = 4, Inventory = 8, SpecialWeaponPath = 16, EventMenu = 32 };
ENUM_NAMES(Tab, None, Menu, WeaponPath, Shop, Inventory, SpecialWeaponPath, EventMenu)

}  // namespace Zandrel
