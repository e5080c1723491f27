#pragma once

#include "engine/Object.h"

namespace engine {

/// Gives every object on a screen its place and size from its rectangle, its parent's and the rows, columns and grids
/// above it. It works when it is needed: before OnStarted, before drawing, and on demand.
class Layout {
public:
    /// Something that decides over places has changed: the object, its children or its activity.
    static void Changed(Object& object);
    /// Lays out what has changed. Cheap when nothing has.
    static void UpdateAll();
    /// Lays out the screen on which this object stands now, for those who read sizes in the next line.
    static void Update(Object& object);
};

}  // namespace engine
