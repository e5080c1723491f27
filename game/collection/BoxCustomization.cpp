#include "game/collection/BoxCustomization.h"

#include "game/collection/BoxTypes.h"
#include "game/collection/CustomizationTheme.h"
#include "game/collection/LimitedEventData.h"
#include "game/foundation/effects/ParticleEffect.h"

namespace Zandrel {

ASSET(BoxCustomization);

}  // namespace Zandrel
