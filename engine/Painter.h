#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/Math.h"
#include "engine/Picture.h"

namespace engine {

/// Pixels that the graphics processor can draw from; premultiplied with their alpha.
class Texture {
public:
    /// What isn't written holds anything. With a white spot in its corner it serves plain areas, too, in the same call.
    Texture(int width, int height, bool withWhiteSpot = false);
    static constexpr int kWhiteSpot =
        5;  // no power of two, as with all textures: drivers make programs for either kind
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    void Update(int x, int y, int width, int height, const uint8_t* bgra);
    unsigned Id() const { return id; }
    bool isSolid = false;  ///< no pixel lets through what lies below

private:
    friend class Painter;
    unsigned id = 0;
    Vec2 white;  // where it is white, or 0, 0
};

struct Corner {
    Vec2 place;  ///< in the space of the object that is drawn
    Vec2 uv;
    Colour colour;
};

/// What a visual draws with. Everything drawn one after another from one texture goes out in one call. The calls wait
/// for Flush: until then new pictures and letters may come into the textures without a stop.
class Painter {
public:
    /// All that follows is placed by this and multiplied with this colour.
    void SetSpace(const Affine& toWorld, Colour tint = {});
    Colour SpaceTint() const { return spaceTint; }
    void Triangles(const Texture* texture, std::span<const Corner> corners, std::span<const uint16_t> indices);
    void Quad(const Texture* texture, const Bounds& area, const Bounds& uv, Colour colour = {});
    /// Without a texture: a plain area.
    void Fill(const Bounds& area, Colour colour);
    /// What to draw the picture from at `scale` units for each of its pixels.
    const Picture::Version& VersionOf(const Picture& picture, float scale) const;
    /// The picture with its pivot at `at`, `scale` units for each of its pixels.
    void Draw(const Picture& picture, Vec2 at, float scale, Colour colour = {});

    /// A colour for all that follows, up to PopTint; they may stand inside each other.
    void PushTint(Colour colour);
    void PopTint();
    /// Cuts off what lies outside; ends with PopClip. Clips may stand inside each other. At its left and right end the
    /// picture fades over so many units.
    void PushClip(const Bounds& area, float fading = 0);
    void PopClip();
    /// Shows what follows only where `shape` is solid, or where it isn't, up to EndMask.
    void BeginMask(const Picture& shape, Vec2 at, float scale, bool outside = false);
    void EndMask();

    /// Where an area lies in the picture, in pixels from below, as far as it can be read there.
    std::optional<Bounds> SeenPixels(const Bounds& area) const;
    /// Whether something of it may show, with the little by which outlines and shadows stand out.
    bool Sees(const Bounds& area) const;

    // --- for the renderer
    /// From the world, or the units of a screen, to the picture's -1 to 1.
    void SetProjection(const Affine& toPicture);
    /// What it draws on has so many pixels for each of the picture's, either way.
    void SetResolution(float share) { resolution = share; }
    void Flush();
    static void Begin();
    static void End();
    /// Fills everything with a picture, each pixel spread over its neighbours along `next`, the way to the next one.
    static void DrawBlurred(const Texture& picture, Vec2 next);

private:
    struct PixelArea {
        int x, y, width, height;
        float left = 0, right = 0, fading = 0;
    };
    enum class Mask { None, Shape, Inside, Outside };
    /// What goes out in one call.
    struct Batch {
        const Texture* texture;
        std::optional<PixelArea> clip;
        Mask mask;
        size_t verticesEnd, indicesEnd;
    };
    void EndBatch();
    void Use(const Batch& batch) const;
    Bounds Pixels(const Bounds& area) const;
    Bounds Limits() const;

    Affine projection, toPicture;
    Colour spaceTint, tint;
    std::vector<Colour> tints;
    std::vector<PixelArea> clips;
    std::vector<Batch> batches;
    Mask mask = Mask::None;
    float resolution = 1;
};

}  // namespace engine
