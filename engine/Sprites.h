#pragma once

#include <map>
#include <optional>
#include <vector>

#include "engine/Renderer.h"

namespace engine {

/// A picture in the world, or a plain square of one unit.
class Sprite : public Visual {
public:
    Ref<Picture> picture;
    Colour colour;
    /// World units for each pixel of a drawing.
    static float ScaleOf(const Picture& picture);

    /// Parts of the picture that have been moved, by their names, in world units and about their own joints; those that
    /// hang on others go along.
    std::map<std::string, Pose> poses;

    void Draw(Painter& painter) override;
    Bounds Area() const override;

private:
    Affine Placed(const std::string& part, float scale) const;
    EDITOR_FIELDS(Sprite, Visual, picture, colour)
};

/// Hides parts of other visuals: those between two orders show only inside (or outside) this picture.
class SpriteMask : public Component {
public:
    Ref<Picture> picture;
    std::string layer;
    int fromOrder = 0, toOrder = 0;
    bool showOutside = false;

private:
    EDITOR_FIELDS(SpriteMask, Component, picture, layer, fromOrder, toOrder, showOutside)
};

/// A line through points of the world.
class Line : public Visual {
public:
    std::vector<Vec2> points;
    float width = 0.1f;
    Colour colour;
    std::optional<Colour> endColour;  ///< it fades into this one

    void Draw(Painter& painter) override;

private:
    EDITOR_FIELDS(Line, Visual, points, width, colour)
};

/// What a moving object leaves behind; it narrows and fades to its end.
class Trail : public Visual {
public:
    float width = 0.1f;
    float seconds = 0.3f;
    Colour colour;

    /// Forgets its way, for objects that are used again elsewhere.
    void Clear();
    void Draw(Painter& painter) override;

protected:
    void OnActivated() override { Clear(); }
    void OnLateFrame() override;

private:
    struct Step {
        Vec2 place;
        double time;
    };
    std::vector<Step> steps;
    EDITOR_FIELDS(Trail, Visual, width, seconds, colour)
};

}  // namespace engine
