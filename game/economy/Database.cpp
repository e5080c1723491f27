#include "game/economy/Database.h"

#include "game/economy/BackgroundData.h"
#include "game/economy/BoxData.h"
#include "game/economy/WeaponCustomization.h"
#include "game/economy/WeaponData.h"

namespace Zandrel {

COMPONENT(Database);

}  // namespace Zandrel
