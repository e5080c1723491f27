#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Stands in the lower corner of the picture on the weapon's side, and looks equally large wherever the weapon and the
/// camera are.
class LowerCorner : public Component {
public:
    void SetWidth(float units) { width = units; }

protected:
    void OnLateFrame() override;

private:
    float width = 0;  // of what stands here: all of it keeps its distance from the edge
    EDITOR_FIELDS(LowerCorner, Component, width)
};

}  // namespace Zandrel
