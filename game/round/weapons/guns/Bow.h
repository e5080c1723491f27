#pragma once

#include "engine/Sprites.h"
#include "game/round/weapons/guns/BowBase.h"

namespace Zandrel {

/// A bow whose string is drawn from tip to arrow to tip.
class Bow : public BowBase {
protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    void UpdateStringPosition();

    Ref<Line> stringTop, stringBottom;
    Ref<Object> stringAttachPointTop, stringAttachPointBottom;
    EDITOR_FIELDS(Bow, BowBase, stringTop, stringBottom, stringAttachPointTop, stringAttachPointBottom)
};

}  // namespace Zandrel
