#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Picture.h"

namespace engine {

/// Pixels that the graphics processor can draw from; premultiplied with their alpha.
class Texture {
public:
    Texture(int width, int height, const uint8_t* rgba, bool repeat = false);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    void Update(int x, int y, int width, int height, const uint8_t* rgba);
    int Width() const { return width; }
    int Height() const { return height; }

private:
    int width, height;
    unsigned id = 0;
    friend class Painter;
    friend class Renderer;
};

struct Corner {
    Vec2 place;  ///< in the space of the object that is drawn
    Vec2 uv;
    Colour colour;
};

/// What a visual draws with. Everything drawn one after another from one texture goes out in one call.
class Painter {
public:
    /// All that follows is placed by this and multiplied with this colour.
    void SetSpace(const Affine& toWorld, Colour tint = {});
    void Triangles(const Texture* texture, std::span<const Corner> corners, std::span<const uint16_t> indices);
    void Quad(const Texture* texture, const Bounds& area, const Bounds& uv, Colour colour = {});
    /// Without a texture: a plain area.
    void Fill(const Bounds& area, Colour colour);
    /// The picture with its pivot at `at`, `scale` units for each of its pixels.
    void Draw(const Picture& picture, Vec2 at, float scale, Colour colour = {});
    /// Cuts off what lies outside; ends with PopClip. Clips may stand inside each other.
    void PushClip(const Bounds& area);
    void PopClip();
    /// Shows what follows only where `shape` is solid, up to EndMask.
    void BeginMask(const Picture& shape, Vec2 at, float scale);
    void EndMask();
};

/// A component that is drawn while it is active. Its layer and order come from its object or the nearest one above
/// that has them; equal ones are drawn in the order of the tree.
class Visual : public Component {
public:
    /// Off: nothing is drawn, everything else goes on.
    bool visible = true;

    virtual void Draw(Painter& painter) = 0;
    /// What it covers in the space of its object, for pointer tests and culling.
    virtual Bounds Area() const { return {}; }

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    EDITOR_FIELDS(Visual, Component)
};

/// Puts the picture of a frame together, from below: the world and its canvases, blur, the screen canvases by their
/// order. See Canvas.h.
class Renderer {
public:
    /// How far everything below the canvases of order kAboveBlur and more is blurred, 0 to 1.
    static void SetBlur(float amount);
    static float Blur();
    static constexpr int kAboveBlur = 100;

    // --- for the frame loop
    static void Begin(int width, int height);
    static void Resize(int width, int height);
    /// What flies is drawn between its last two steps: Physics::DrawnPlaces has to live meanwhile.
    static void DrawFrame();
    /// Writes the last frame as a PNG file.
    static void SavePicture(const std::string& file);
    static void End();

    static int Width();   ///< of the picture, in pixels
    static int Height();
};

}  // namespace engine
