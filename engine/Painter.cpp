#include "engine/Painter.h"

#include <algorithm>
#include <cmath>

#include "engine/Renderer.h"
#include "engine/TextureAtlas.h"

namespace engine {

Painter::Painter(Drawing& drawing, const Affine& projection)
    : drawing(drawing),
      texture(&TextureAtlas::Pictures().Sheet()),
      half{static_cast<float>(Renderer::Width()) / 2, static_cast<float>(Renderer::Height()) / 2} {
    SetProjection(projection);
}

// --- space and colour

void Painter::SetProjection(const Affine& newProjection) {
    projection = newProjection;
    SetSpace({});
}

void Painter::SetSpace(const Affine& toWorld, Colour newTint) {
    toPicture = projection * toWorld;
    spaceTint = newTint;
    tint = tints.empty() ? spaceTint : spaceTint * tints.back();
}

void Painter::PushTint(Colour colour) {
    tints.push_back(tints.empty() ? colour : tints.back() * colour);
    tint = spaceTint * tints.back();
}

void Painter::PopTint() {
    tints.pop_back();
    tint = tints.empty() ? spaceTint : spaceTint * tints.back();
}

// --- shapes

void Painter::Triangles(const Texture* wanted, std::span<const Corner> corners, std::span<const uint16_t> order) {
    if (tint.a <= 0 || corners.empty()) return;
    bool isPlain = !wanted;
    if (isPlain) wanted = texture->WhiteSpot() != Vec2{} ? texture : &TextureAtlas::Pictures().Sheet();
    size_t first = drawing.vertices.size();
    Vec2 start = toPicture * corners.front().place;
    Bounds area{start, start};
    Colour colour = corners.front().colour;  // mostly that of all
    Drawing::VertexColour bytes = Drawing::Premultiplied(colour * tint);
    bool shows = colour.a > 0;
    for (const Corner& corner : corners) {
        Vec2 place = toPicture * corner.place;
        area.Include(place);
        if (corner.colour != colour) bytes = Drawing::Premultiplied((colour = corner.colour) * tint);
        shows |= colour.a > 0;
        drawing.vertices.push_back({place, isPlain ? wanted->WhiteSpot() : corner.uv, bytes});
    }
    Bounds seen{InPixels(area.min), InPixels(area.max)};
    if (!shows || !seen.Overlaps(Limits())) return drawing.vertices.resize(first);
    std::optional<Drawing::Clip> wantedClip = ClipFor(seen);
    if (wanted != texture || wantedClip != clip) EndBatch();
    texture = wanted;
    clip = wantedClip;
    for (uint16_t index : order) drawing.indices.push_back(static_cast<uint32_t>(first + index));
}

void Painter::Quad(const Texture* texture, const Bounds& area, const Bounds& uv, Colour colour) {
    static constexpr uint16_t order[] = {0, 1, 2, 0, 2, 3};
    Corner corners[] = {{{area.min.x, area.max.y}, uv.min, colour},
                        {area.max, {uv.max.x, uv.min.y}, colour},
                        {{area.max.x, area.min.y}, uv.max, colour},
                        {area.min, {uv.min.x, uv.max.y}, colour}};
    Triangles(texture, corners, order);
}

void Painter::Fill(const Bounds& area, Colour colour) { Quad(nullptr, area, {}, colour); }

float Painter::PixelsPerUnit(const Affine& space) const {
    return std::max((space.Direction({1, 0}) * half).Length(), (space.Direction({0, 1}) * half).Length());
}

const Picture::Version& Painter::VersionOf(const Picture& picture, float scale) const {
    return picture.For(scale * PixelsPerUnit(toPicture), scale * PixelsPerUnit(projection));
}

void Painter::Draw(const Picture& picture, Vec2 at, float scale, Colour colour) {
    const Picture::Version& version = VersionOf(picture, scale);
    if (!version.texture) return;
    // With the empty pixels around it, so that its edges stay smooth when it is turned.
    Vec2 rim{version.rim, version.rim}, extent = picture.drawn.Size(), share = version.uv.Size() * version.rim;
    Vec2 uvRim{share.x / extent.x, share.y / extent.y};
    Vec2 leftTop = picture.drawn.min - picture.pivot - rim, rightBottom = picture.drawn.max - picture.pivot + rim;
    Bounds area{{at.x + leftTop.x * scale, at.y - rightBottom.y * scale},
                {at.x + rightBottom.x * scale, at.y - leftTop.y * scale}};
    Quad(version.texture, area, {version.uv.min - uvRim, version.uv.max + uvRim}, colour);
}

// --- calls

void Painter::EndBatch() {
    bool isEmpty = drawing.indices.size() == (drawing.batches.empty() ? 0 : drawing.batches.back().indicesEnd);
    if (isEmpty && mask != Drawing::Mask::Shape) return;  // nothing of the shape is seen: then that counts
    drawing.batches.push_back({texture, clip, mask, drawing.indices.size()});
}

// --- what is seen

/// Where an area lies in the picture, from below.
Bounds Painter::Pixels(const Bounds& area) const {
    Vec2 start = InPixels(toPicture * area.min);
    Bounds pixels{start, start};
    for (Vec2 corner : {area.max, Vec2{area.min.x, area.max.y}, Vec2{area.max.x, area.min.y}})
        pixels.Include(InPixels(toPicture * corner));
    return pixels;
}

/// The pixels outside which nothing is drawn now.
Bounds Painter::Limits() const {
    if (clips.empty()) return {{}, half * 2};
    const Drawing::Clip& clip = clips.back();
    return {{static_cast<float>(clip.x), static_cast<float>(clip.y)},
            {static_cast<float>(clip.x + clip.width), static_cast<float>(clip.y + clip.height)}};
}

std::optional<Bounds> Painter::SeenPixels(const Bounds& area) const {
    constexpr float kVisible = 0.3f;
    if (tint.a < kVisible) return {};
    Bounds seen = Pixels(area), limits = Limits();
    seen.min = {std::max(seen.min.x, limits.min.x), std::max(seen.min.y, limits.min.y)};
    seen.max = {std::min(seen.max.x, limits.max.x), std::min(seen.max.y, limits.max.y)};
    if (seen.min.x >= seen.max.x || seen.min.y >= seen.max.y) return {};
    return seen;
}

bool Painter::Sees(const Bounds& area) const {
    constexpr Vec2 kMargin{40, 40};
    Bounds seen = Pixels(area);
    return tint.a > 0 && Bounds{seen.min - kMargin, seen.max + kMargin}.Overlaps(Limits());
}

// --- clips and masks

/// What nothing cuts off goes out with what lies outside the clip; only what fades pays for that.
std::optional<Drawing::Clip> Painter::ClipFor(const Bounds& pixels) const {
    if (clips.empty()) return {};
    Drawing::Clip needed = clips.back();
    bool fades = needed.fading > 0 &&
                 (pixels.min.x < needed.left + needed.fading || pixels.max.x > needed.right - needed.fading);
    if (!fades) needed.left = needed.right = needed.fading = 0;
    if (!fades && Limits().Contains(pixels.min) && Limits().Contains(pixels.max)) return {};
    return needed;
}

void Painter::PushClip(const Bounds& area, float fading) {
    Bounds seen = Pixels(area);
    auto whole = [](float pixel) { return static_cast<int>(std::lround(pixel)); };
    int left = whole(seen.min.x), right = whole(seen.max.x), bottom = whole(seen.min.y), top = whole(seen.max.y);
    Drawing::Clip faded{
        0, 0, 0, 0, static_cast<float>(left), static_cast<float>(right), fading * Renderer::UnitPixels()};
    if (!clips.empty()) {
        const Drawing::Clip& outer = clips.back();
        if (fading == 0) faded = outer;
        left = std::max(left, outer.x), right = std::min(right, outer.x + outer.width);
        bottom = std::max(bottom, outer.y), top = std::min(top, outer.y + outer.height);
    }
    clips.push_back(
        {left, bottom, std::max(0, right - left), std::max(0, top - bottom), faded.left, faded.right, faded.fading});
}

void Painter::PopClip() { clips.pop_back(); }

void Painter::BeginMask(const Picture& shape, Vec2 at, float scale, bool outside) {
    EndBatch();
    clip.reset();
    mask = Drawing::Mask::Shape;
    Draw(shape, at, scale);
    EndBatch();
    mask = outside ? Drawing::Mask::Outside : Drawing::Mask::Inside;
}

void Painter::EndMask() {
    EndBatch();
    mask = Drawing::Mask::None;
}

}  // namespace engine
