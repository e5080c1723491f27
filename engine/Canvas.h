#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

namespace engine {

/// Looks at the world. The scene's first one is the main camera; a shake moves the object above it.
class Camera : public Component {
public:
    float size = 5;  ///< half the height of the picture in world units

    static Ref<Camera> Main();
    /// Between world points, pixels of the picture from its lower left corner, and shares of it (0 to 1).
    Vec2 ScreenToWorld(Vec2 pixel) const;
    Vec2 WorldToScreen(Vec2 world) const;
    Vec2 WorldToViewport(Vec2 world) const;
    /// Width to height.
    float Aspect() const;
    /// What it shows, as long as it isn't turned.
    Bounds View() const;

    // --- for the renderer
    /// From the world to the picture's -1 to 1, as the main camera sees it.
    static Affine WorldToPicture();

protected:
    void OnActivated() override { active.push_back(this); }
    void OnDeactivated() override { std::erase(active, this); }

private:
    static inline std::vector<Camera*> active;  // in the order of their activation
    EDITOR_FIELDS(Camera, Component, size)
};

/// A screen: the place of rectangles. A screen unit is the smaller of width / 1280 and height / 720 of the window.
///
/// screen: over everything, by its order. camera: fills what the main camera shows and lies in its layer of the world.
/// world: stands where its object stands, 72 screen units to a world unit.
class Canvas : public Component {
public:
    enum class On { screen, camera, world };
    static constexpr float kUnitsOfWorld = 72;  ///< screen units in a world unit
    On on = On::screen;
    int order = 0;  ///< among canvases of the same kind, lower first

    /// From the camera's picture to a place in the world, or back. Its objects stay where they are now.
    void SetOn(On kind) { on = kind; }
    static Vec2 ScreenSize();  ///< in screen units
    /// From a pixel of the picture to the space of an object on this canvas, and back.
    Vec2 PixelToLocal(Vec2 pixel, const Object& object) const;
    Vec2 LocalToPixel(Vec2 local, const Object& object) const;
    static Ref<Canvas> Of(const Object& object) { return object.FindInParents<Canvas>(); }

    // --- for the renderer
    /// From the units of a screen, whose middle is (0, 0), to the picture's -1 to 1.
    static Affine ScreenToPicture();
    /// What makes units of the world out of the screen units of everything below its object.
    Affine UnitsToWorld() const;

protected:
    void OnCreated() override;

private:
    Affine ToPicture() const;
    EDITOR_FIELDS(Canvas, Component, on, order)
};
ENUM_NAMES(Canvas::On, screen, camera, world)

}  // namespace engine
