#pragma once

#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/rewards/CurrencyDisplay.h"
#include "game/menu/rewards/LevelDisplay.h"

namespace Zandrel {

/// The balances above the popups, for who shows how something arrives there.
struct BalancesRow {
    static Ref<CurrencyDisplay> Gold() { return DisplayManager::Instance()->goldDisplay.As<CurrencyDisplay>(); }
    static Ref<CurrencyDisplay> AbilityTokens() {
        return DisplayManager::Instance()->abilityTokenDisplay.As<CurrencyDisplay>();
    }
    static Ref<CurrencyDisplay> EvolutionTokens() {
        return DisplayManager::Instance()->evolutionTokenDisplay.As<CurrencyDisplay>();
    }
    static Ref<LevelDisplay> Level() { return DisplayManager::Instance()->levelDisplay.As<LevelDisplay>(); }
    static Ref<LevelDisplay> SpecialLevel() {
        return DisplayManager::Instance()->specialLevelDisplay.As<LevelDisplay>();
    }
};

}  // namespace Zandrel
