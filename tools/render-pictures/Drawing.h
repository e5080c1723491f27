#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Math.h"

/// What the text of an SVG file says about its parts.
struct Drawing {
    explicit Drawing(std::string text);

    std::string text;     ///< with an id for everything that lies on the top level
    engine::Vec2 canvas;  ///< the units of the drawing
    float detail = 1;     ///< pixels for each of them: more than 1 where the picture is also shown very large

    /// The groups of the top level, in drawing order; what has no name and follows each other is one.
    struct Layer {
        std::string part;              ///< empty: always there
        std::vector<std::string> ids;  ///< of its elements
    };
    std::vector<Layer> layers;
    bool HasParts() const;

    struct Mark {
        engine::Vec2 place;
        std::string parent;  ///< of a joint
    };
    std::map<std::string, Mark> marks;
};
