#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/Drawing.h"
#include "engine/Math.h"
#include "engine/Picture.h"

namespace engine {

struct Corner {
    Vec2 place;  ///< in the space of the object that is drawn
    Vec2 uv;
    Colour colour;
};

/// What a visual draws with. The drawing is complete when its painter is gone.
class Painter {
public:
    /// `projection`: from the world, or the units of a screen, to the picture's -1 to 1.
    explicit Painter(Drawing& drawing, const Affine& projection = {});
    ~Painter() { EndBatch(); }
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    void SetProjection(const Affine& toPicture);
    /// All that follows is placed by this and multiplied with this colour.
    void SetSpace(const Affine& toWorld, Colour tint = {});
    Colour SpaceTint() const { return spaceTint; }
    void Triangles(const Texture* texture, std::span<const Corner> corners, std::span<const uint16_t> indices);
    void Quad(const Texture* texture, const Bounds& area, const Bounds& uv, Colour colour = {});
    /// Without a texture: a plain area.
    void Fill(const Bounds& area, Colour colour);
    /// How many pixels of the screen a unit covers.
    float PixelsPerUnit() const { return PixelsPerUnit(toPicture); }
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

private:
    float PixelsPerUnit(const Affine& space) const;
    void EndBatch();
    std::optional<Drawing::Clip> ClipFor(const Bounds& pixels) const;
    /// From the picture's -1 to 1.
    Vec2 InPixels(Vec2 place) const { return (place + Vec2{1, 1}) * half; }
    Bounds Pixels(const Bounds& area) const;
    Bounds Limits() const;

    Drawing& drawing;
    const Texture* texture;             // of what was drawn last
    std::optional<Drawing::Clip> clip;  // of the same
    Vec2 half;                          // of the picture's size in pixels
    Affine projection, toPicture;
    Colour spaceTint, tint;
    std::vector<Colour> tints;
    std::vector<Drawing::Clip> clips;
    Drawing::Mask mask = Drawing::Mask::None;
};

}  // namespace engine
