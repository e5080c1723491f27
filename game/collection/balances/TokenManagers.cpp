#include "game/collection/balances/TokenManagers.h"

namespace Zandrel {

COMPONENT(AbilityTokenManager);
COMPONENT(EventCurrencyManager);
COMPONENT(EvolutionTokenManager);
COMPONENT(LevelTicketManager);
COMPONENT(RespawnKeyManager);

}  // namespace Zandrel
