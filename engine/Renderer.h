#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Painter.h"

namespace engine {

/// A component that is drawn while it is active. Its layer and order come from its object or the nearest one above
/// that has them; equal ones are drawn in the order of the tree.
class Visual : public Component {
public:
    /// Off: nothing is drawn, everything else goes on.
    bool visible = true;

    virtual void Draw(Painter& painter) = 0;
    /// What it covers in the space of its object; everything if it can't say. On a screen it is only drawn where that
    /// can be seen.
    virtual Bounds Area() const { return {{-kFar, -kFar}, {kFar, kFar}}; }
    /// On a screen: what lies higher covers the others of the same object.
    virtual int Level() const { return 0; }

private:
    static constexpr float kFar = 1e6f;
    EDITOR_FIELDS(Visual, Component)
};

/// A component that changes how everything on and below its object is drawn on a screen: fades it, cuts it off. It does
/// so as long as its object is there, enabled or not.
class Surround {
public:
    virtual ~Surround() = default;
    virtual void BeginDraw(Painter& painter) = 0;
    virtual void EndDraw(Painter& painter) = 0;
    /// Whether what lies outside its object can't be seen.
    virtual bool Cuts() const { return false; }
};

/// Puts the picture of a frame together, from below: the world and its canvases, blur, the screen canvases by their
/// order. See Canvas.h.
class Renderer {
public:
    /// How far everything below the canvases of order kAboveBlur and more is blurred, 0 to 1.
    static void SetBlur(float amount) { blur = amount; }
    static float Blur() { return blur; }
    static constexpr int kAboveBlur = 20;

    static int Width() { return width; }  ///< of the picture, in pixels
    static int Height() { return height; }
    /// The pixel at this share of the window, which counts from its upper left corner.
    static Vec2 PixelAt(Vec2 share);
    /// Pixels for each screen unit.
    static float UnitPixels() {
        return std::min(static_cast<float>(width) / 1280.0f, static_cast<float>(height) / 720.0f);
    }

    // --- for the frame loop
    /// Needs a current graphics context. Without it the sizes are known all the same.
    static void Begin(bool keepPictures);
    static void Resize(int newWidth, int newHeight);
    /// False if the frame is the same as the last one: then that still stands there, and nothing is drawn.
    static bool DrawFrame();
    /// The next frame is drawn in any case: what stood in the window is lost.
    static void DrawAnew();
    /// Writes the last frame, if it was kept, as a PNG file.
    static void SavePicture(const std::string& file);
    static void End();

private:
    struct Item {
        int layer, order;
        Visual* visual;        // or
        class Canvas* canvas;  // one in the world, as a whole
        Colour tint;
    };
    static void Collect(Object& object, int layer, int order, Colour tint);
    static void CollectBelowCanvas(Object& object, int layer, int order, Colour tint);
    static void Compose();
    static void DrawWorld(Drawing& drawing);
    static void DrawCanvas(Painter& painter, Object& object, Colour tint);
    static int LayerIndex(const std::string& name);

    /// Of the window above the picture, and as many below.
    static int EmptyRows() { return (windowHeight - height) / 2; }

    static inline int width = 1280, height = 720, windowHeight = 720;
    static inline float blur = 0;
    static inline std::vector<Item> items;
    static inline std::vector<std::pair<Canvas*, Colour>> screens;
};

}  // namespace engine
