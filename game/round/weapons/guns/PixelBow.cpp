#include "game/round/weapons/guns/BowBase.h"

namespace Zandrel {

/// A bow of a few large pixels: its string is part of its picture.
class PixelBow : public BowBase {
    EDITOR_FIELDS(PixelBow, BowBase)
};
COMPONENT(PixelBow);

}  // namespace Zandrel
