#pragma once

#include "engine/Renderer.h"

namespace engine {

/// A picture on a screen, stretched as its drawing allows, or a plain area.
class Image : public Visual {
public:
    enum class From { left, bottom, clockwise };
    Ref<Picture> picture;
    Colour colour;
    float radius = 0;     ///< of the corners, in screen units
    bool fitted = false;  ///< what is drawn fills the rectangle, not its canvas
    float fill = 1;       ///< the share that shows
    From from = From::left;
    bool blocks = false;  ///< takes touches
    Vec2 scroll;          ///< moves the picture inside its rectangle, in shares of it; what leaves comes in again

    void Draw(Painter& painter) override;
    Bounds Area() const override { return {object->Size() * -0.5f, object->Size() * 0.5f}; }

private:
    EDITOR_FIELDS(Image, Visual, picture, colour, radius, fitted, fill, from, blocks)
};
ENUM_NAMES(Image::From, left, bottom, clockwise)

/// A dark copy below the image of the same object.
class Shadow : public Visual {
public:
    static constexpr Vec2 kUsualDistance{4, -5};
    Vec2 distance = kUsualDistance;  ///< of the copy, in screen units; it turns with the image

    void Draw(Painter& painter) override;
    int Level() const override { return -1; }

private:
    EDITOR_FIELDS(Shadow, Visual)
};

/// A glint that passes over the image every few seconds.
class Shine : public Visual {
public:
    void Draw(Painter& painter) override;
    int Level() const override { return 2; }

private:
    EDITOR_FIELDS(Shine, Visual)
};

}  // namespace engine
