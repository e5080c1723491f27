#include "game/round/ParticleEffect.h"

namespace Zandrel {

COMPONENT(ParticleEffect);

}  // namespace Zandrel
