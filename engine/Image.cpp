#include "engine/Image.h"

#include <array>

#include "engine/Clock.h"

namespace engine {

COMPONENT(Image);
COMPONENT(Shadow);
COMPONENT(Shine);

namespace {

/// The area between the first corner and the way through the others. Smooth, its edge fades within a pixel of the
/// screen: for a way clockwise round a bulge without corners.
void DrawFan(Painter& painter, const Texture* texture, std::vector<Corner> corners, bool isSmooth) {
    size_t count = corners.size();
    std::vector<uint16_t> order;
    auto add = [&order](auto... corner) { (order.push_back(static_cast<uint16_t>(corner)), ...); };
    for (size_t i = 2; i < count; i++) add(size_t{0}, i - 1, i);
    if (isSmooth) {
        float half = 0.5f / painter.PixelsPerUnit();
        for (size_t i = 0; i < count; i++) {
            size_t next = (i + 1) % count;
            Vec2 along = (corners[next].place - corners[(i + count - 1) % count].place).Normalized();
            corners.push_back(corners[i]);  // the faded one
            corners.back().place += Vec2{-along.y, along.x} * half;
            corners.back().colour.a = 0;
            add(i, count + i, count + next, i, count + next, next);
        }
        for (size_t i = 0; i < count; i++) corners[i].place = corners[i].place * 2 - corners[count + i].place;
    }
    painter.Triangles(texture, corners, order);
}

/// Draws a picture by its canvas: in pixels with y down, like its drawing. A box on the screen is measured from its
/// upper left corner with y down, too.
class PictureBox {
public:
    PictureBox(Painter& painter, const Picture& picture, Vec2 size, Colour colour)
        : painter(painter), picture(picture), size(size), colour(colour) {}

    /// A piece of the picture, stretched into a box. Neighbours with the same `detail`, in units for each of its
    /// pixels, fit together.
    void Piece(Bounds from, Bounds to, float detail = 0) {
        Vec2 extent = from.Size();
        if (extent.x <= 0 || extent.y <= 0) return;
        Vec2 scale{to.Size().x / extent.x, to.Size().y / extent.y};
        const Picture::Version& version = painter.VersionOf(picture, detail ? detail : std::max(scale.x, scale.y));
        if (!version.texture) return;
        Bounds seen{{std::max(from.min.x, picture.drawn.min.x), std::max(from.min.y, picture.drawn.min.y)},
                    {std::min(from.max.x, picture.drawn.max.x), std::min(from.max.y, picture.drawn.max.y)}};
        if (seen.min.x >= seen.max.x || seen.min.y >= seen.max.y) return;
        Vec2 leftTop = ToLocal(to.min + (seen.min - from.min) * scale),
             rightBottom = ToLocal(to.min + (seen.max - from.min) * scale);
        painter.Quad(version.texture, {{leftTop.x, rightBottom.y}, {rightBottom.x, leftTop.y}},
                     {UvOf(version, seen.min), UvOf(version, seen.max)}, colour);
    }

    /// The picture at a scale, its upper left corner at `corner`, cut to the shape through these points of the box.
    void Shape(const std::vector<Vec2>& points, Vec2 corner, float scale, bool isSmooth) {
        const Picture::Version& version = painter.VersionOf(picture, scale);
        std::vector<Corner> corners;
        for (Vec2 point : points) {  // beside what is drawn lies another picture
            Vec2 pixel = (point - corner) / scale;
            pixel = {std::clamp(pixel.x, picture.drawn.min.x, picture.drawn.max.x),
                     std::clamp(pixel.y, picture.drawn.min.y, picture.drawn.max.y)};
            corners.push_back({ToLocal(corner + pixel * scale), UvOf(version, pixel), colour});
        }
        if (version.texture) DrawFan(painter, version.texture, corners, isSmooth);
    }

private:
    Vec2 ToLocal(Vec2 place) const { return {place.x - size.x / 2, size.y / 2 - place.y}; }
    Vec2 UvOf(const Picture::Version& version, Vec2 pixel) const {
        Vec2 extent = picture.drawn.Size(), share = pixel - picture.drawn.min;
        return version.uv.min + Vec2{share.x / extent.x, share.y / extent.y} * version.uv.Size();
    }

    Painter& painter;
    const Picture& picture;
    Vec2 size;
    Colour colour;
};

std::vector<Vec2> RoundedBox(Vec2 size, float radius) {
    if (radius <= 0) return {{0, 0}, {size.x, 0}, size, {0, size.y}};
    constexpr int kSteps = 6;
    radius = std::min(radius, std::min(size.x, size.y) / 2);
    std::vector<Vec2> points;
    std::array<Vec2, 4> middles{Vec2{size.x - radius, radius}, size - Vec2{radius, radius},
                                Vec2{radius, size.y - radius}, Vec2{radius, radius}};
    for (size_t corner = 0; corner < 4; corner++) {
        for (int i = 0; i <= kSteps; i++) {
            float angle = 90 * (static_cast<float>(corner) - 1 + static_cast<float>(i) / kSteps);
            points.push_back(middles[corner] + Vec2::FromAngle(angle) * radius);
        }
    }
    return points;
}

/// The share of a box that a hand has passed, clockwise from the top; the middle comes first.
std::vector<Vec2> Sector(Vec2 size, float share) {
    Vec2 middle = size * 0.5f;
    std::vector<Vec2> points{middle};
    constexpr int kSteps = 48;
    int last = std::max(1, static_cast<int>(std::ceil(share * kSteps)));
    for (int i = 0; i <= last; i++) {
        Vec2 way = Vec2::FromAngle(360 * std::min(share, static_cast<float>(i) / kSteps) - 90);
        float far = std::min(middle.x / std::max(1e-6f, std::abs(way.x)), middle.y / std::max(1e-6f, std::abs(way.y)));
        points.push_back(middle + way * far);
    }
    return points;
}

/// Tiles in their own shape, stretched a little; the last that shows is cut where the filled part ends. The outermost
/// pixels fade into what lies beside them in the texture, and would show as a line between two tiles.
void DrawTiles(PictureBox& box, const Picture& picture, Vec2 size, float fill) {
    constexpr float kFaded = 2;
    Vec2 tile = picture.tile;
    float count = std::max(1.0f, std::round(size.x / (size.y * tile.x / tile.y)));
    for (float i = 0; i < count * fill; i++) {
        float share = std::min(1.0f, count * fill - i);
        box.Piece({{kFaded, 0}, {Lerp(kFaded, picture.canvas.x - kFaded, share), picture.canvas.y}},
                  {{size.x * i / count, 0}, {size.x * (i + share) / count, size.y}});
    }
}

/// Corners keep their shape, edges and the middle are stretched.
void DrawSlices(PictureBox& box, const Picture& picture, Vec2 size, Vec2 offset) {
    const Margins& cut = picture.slices;
    float scale = std::min({Picture::kScreenScale, size.x / (cut.left + cut.right), size.y / (cut.top + cut.bottom)});
    if (picture.slicesToHeight) scale = size.y / picture.canvas.y;
    float from[2][4] = {{0, cut.left, picture.canvas.x - cut.right, picture.canvas.x},
                        {0, cut.top, picture.canvas.y - cut.bottom, picture.canvas.y}};
    float to[2][4] = {{0, cut.left * scale, size.x - cut.right * scale, size.x},
                      {0, cut.top * scale, size.y - cut.bottom * scale, size.y}};
    for (int x = 0; x < 3; x++) {
        for (int y = 0; y < 3; y++) {
            box.Piece({{from[0][x], from[1][y]}, {from[0][x + 1], from[1][y + 1]}},
                      {offset + Vec2{to[0][x], to[1][y]}, offset + Vec2{to[0][x + 1], to[1][y + 1]}}, scale);
        }
    }
}

void DrawPicture(Painter& painter, const Image& image, Colour colour, Vec2 shift) {
    const Picture& picture = *image.picture;
    Vec2 size = image.object->Size(), canvas = picture.canvas;
    PictureBox box(painter, picture, size, colour);
    if (picture.tile != Vec2{}) return DrawTiles(box, picture, size, image.fill);
    if (picture.slices != Margins{}) {
        float width =
            image.from == Image::From::left ? std::max(size.x * image.fill, std::min(size.x, size.y)) : size.x;
        return DrawSlices(box, picture, {width, size.y}, shift);
    }
    Bounds inner = image.fitted ? picture.drawn : Bounds{{0, 0}, canvas};
    Vec2 scales{size.x / inner.Size().x, size.y / inner.Size().y};
    float scale = picture.covers ? std::max(scales.x, scales.y) : std::min(scales.x, scales.y);
    Vec2 corner = size * 0.5f - inner.Centre() * scale + shift;
    if (picture.covers) corner.y = size.y - canvas.y * scale;  // its ground stays on the lower edge
    if (image.from == Image::From::clockwise && image.fill < 1)
        return box.Shape(Sector(size, image.fill), corner, scale, false);
    if (picture.covers) return box.Shape(RoundedBox(size, image.radius), corner, scale, image.radius > 0);
    Bounds seen{{0, 0}, canvas};
    if (image.from == Image::From::bottom) {
        seen.min.y = canvas.y * (1 - image.fill);
    } else if (image.fill < 1) {
        seen.max.x = Lerp(picture.cut.x, picture.cut.y, image.fill);
    }
    box.Piece(seen, {corner + seen.min * scale, corner + seen.max * scale});
}

}  // namespace

void Image::Draw(Painter& painter) {
    Vec2 size = object->Size();
    if (fill <= 0 || size.x <= 0 || size.y <= 0) return;
    if (picture && scroll != Vec2{}) {
        Vec2 step{scroll.x - std::floor(scroll.x), scroll.y - std::floor(scroll.y)};
        painter.PushClip(Area());
        for (Vec2 way : {step, step - Vec2{1, 0}, step - Vec2{0, 1}, step - Vec2{1, 1}})
            DrawPicture(painter, *this, colour, way * size);
        return painter.PopClip();
    }
    if (picture) {
        constexpr float kEdge = 3, kEdgeHeight = 0.84f;
        if (picture->tileEdge)
            painter.Fill(
                {{size.x * -0.5f - kEdge, size.y * (0.5f - kEdgeHeight)}, {size.x * 0.5f + kEdge, size.y * 0.5f}},
                kInk);
        return DrawPicture(painter, *this, colour, {});
    }
    Vec2 shown = from == From::left     ? Vec2{size.x * fill, size.y}
                 : from == From::bottom ? Vec2{size.x, size.y * fill}
                                        : size;
    std::vector<Corner> corners;
    bool isSector = from == From::clockwise && fill < 1;
    std::vector<Vec2> points = isSector ? Sector(size, fill) : RoundedBox(shown, radius);
    float top = from == From::bottom ? size.y / 2 - (size.y - shown.y) : size.y / 2;
    for (Vec2 point : points) corners.push_back({{point.x - size.x / 2, top - point.y}, {}, colour});
    DrawFan(painter, nullptr, corners, !isSector && radius > 0);
}

void Shadow::Draw(Painter& painter) {
    constexpr float kAlpha = 0.35f;
    Ref<Image> image = object->Find<Image>();
    if (image && image->picture && image->visible && image->IsActiveAndEnabled()) {
        DrawPicture(painter, *image, kInk.WithAlpha(kAlpha * image->colour.a), {distance.x, -distance.y});
    }
}

void Shine::Draw(Painter& painter) {
    constexpr double kInterval = 3;
    constexpr float kPassing = 0.6f, kWidth = 26, kSlant = 0.35f, kInset = 6;
    float time = static_cast<float>(std::fmod(Clock::RealNow(), kInterval));
    if (time > kPassing) return;
    Vec2 half = object->Size() * 0.5f - Vec2{kInset, kInset};
    float lean = half.y * kSlant, reach = half.x + lean + kWidth;
    float x = Lerp(-reach, reach, time / kPassing);
    std::array<Corner, 4> corners;
    Colour light{1, 1, 1, 0.35f};
    corners[0] = {{x - kWidth - lean, -half.y}, {}, light};
    corners[1] = {{x - lean, -half.y}, {}, light};
    corners[2] = {{x + lean, half.y}, {}, light};
    corners[3] = {{x - kWidth + lean, half.y}, {}, light};
    constexpr std::array<uint16_t, 6> order{0, 1, 2, 0, 2, 3};
    painter.PushClip({-half, half});
    painter.Triangles(nullptr, corners, order);
    painter.PopClip();
}

}  // namespace engine
