#include "game/collection/BackgroundCustomization.h"

#include "game/collection/CustomizationTheme.h"
#include "game/collection/LimitedEventData.h"

namespace Zandrel {

ASSET(BackgroundCustomization);

}  // namespace Zandrel
