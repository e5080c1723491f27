#include "game/round/weapons/guns/PixelBow.h"

namespace Zandrel {

COMPONENT(PixelBow);

}  // namespace Zandrel
