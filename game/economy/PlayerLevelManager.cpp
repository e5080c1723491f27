#include "game/economy/PlayerLevelManager.h"

#include "game/economy/WeaponCustomization.h"

namespace Zandrel {

COMPONENT(PlayerLevelManager);

float PlayerLevelManager::GetRequiredXP(int level) const {
    static const std::vector<int> table{0,     40,    120,   200,   260,   320,   340,   380,   820,   880,  930,
                                        980,   1300,  1500,  1600,  2000,  3200,  4000,  4800,  5500,  6400, 8200,
                                        14000, 16000, 19000, 23000, 26000, 33000, 38000, 58000, 66000, 84000};
    return FromTable(table, level);
}

}  // namespace Zandrel
