#pragma once

#include "game/collection/balances/LevelManager.h"

namespace Zandrel {

/// The player's level: fed by every box, it unlocks the standard weapon path.
class PlayerLevelManager : public LevelManager<PlayerLevelManager> {
public:
    std::string PreloadableName() const override { return "Zandrel.Managers.PlayerLevelManager"; }

protected:
    const DataManagerKeys::Key& SaveKeyLevel() const override { return DataManagerKeys::PLAYER_LEVEL; }
    const DataManagerKeys::Key& SaveKeyLevelXP() const override { return DataManagerKeys::PLAYER_LEVEL_XP; }
    const DataManagerKeys::Key& SaveKeyLevelTotalXP() const override { return DataManagerKeys::PLAYER_LEVEL_TOTAL_XP; }
    const DataManagerKeys::Key& SaveKeyCrownClaimed() const override { return DataManagerKeys::CROWN_CLAIMED; }
    DoubleCurrencyManager::Currency DoubleCurrencyType() const override { return DoubleCurrencyManager::Currency::XP; }
    EDITOR_FIELDS(PlayerLevelManager, LevelManager<PlayerLevelManager>)
};

}  // namespace Zandrel
