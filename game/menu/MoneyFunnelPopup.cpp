#include "game/menu/MoneyFunnelPopup.h"

namespace Zandrel {

COMPONENT(MoneyFunnelPopup);

}  // namespace Zandrel
