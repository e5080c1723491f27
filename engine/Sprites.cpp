#include "engine/Sprites.h"

#include "engine/Canvas.h"
#include "engine/Clock.h"

namespace engine {

COMPONENT(Sprite);
COMPONENT(SpriteMask);
COMPONENT(Line);
COMPONENT(Trail);

// --- pictures

float Sprite::ScaleOf(const Picture& picture) {
    if (!picture.covers) return picture.worldScale / Canvas::kUnitsOfWorld;
    Ref<Camera> camera = Camera::Main();
    Vec2 view = camera ? camera->View().Size() : Vec2{16, 9};
    return std::max(view.x / picture.canvas.x, view.y / picture.canvas.y);
}

/// Where a part is in the space of the whole, with all that carries it.
Affine Sprite::Placed(const std::string& part, float scale) const {
    auto found =
        std::find_if(picture->Parts().begin(), picture->Parts().end(), [&](auto& p) { return p.name == part; });
    if (part.empty() || found == picture->Parts().end()) return {};
    Vec2 joint = (found->joint - picture->pivot) * Vec2{scale, -scale};
    Affine place;
    if (auto pose = poses.find(part); pose != poses.end()) {
        place = Affine::Place(joint + pose->second.place, pose->second.angle, pose->second.scale) *
                Affine::Place(-joint, 0, {1, 1});
    }
    return Placed(found->parent, scale) * place;
}

void Sprite::Draw(Painter& painter) {
    if (!picture) return painter.Fill({{-0.5f, -0.5f}, {0.5f, 0.5f}}, colour);
    float scale = ScaleOf(*picture);
    if (poses.empty() || picture->Parts().empty()) return painter.Draw(*picture, {}, scale, colour);
    for (const Picture::Part& part : picture->Parts()) {
        auto pose = poses.find(part.name);
        if (pose != poses.end() && !pose->second.visible) continue;
        painter.SetSpace(object->ToWorld() * Placed(part.name, scale), painter.SpaceTint());
        painter.Draw(*part.picture, {}, scale, pose == poses.end() ? colour : colour * pose->second.colour);
    }
}

Bounds Sprite::Area() const {
    if (!poses.empty()) return Visual::Area();
    if (!picture) return {{-0.5f, -0.5f}, {0.5f, 0.5f}};
    float scale = ScaleOf(*picture);
    Vec2 leftTop = (picture->drawn.min - picture->pivot) * scale,
         rightBottom = (picture->drawn.max - picture->pivot) * scale;
    return {{leftTop.x, -rightBottom.y}, {rightBottom.x, -leftTop.y}};
}

// --- lines and trails

namespace {

/// A band through the points, as wide and coloured at each of them as `at(index)` says.
template <class At>
void DrawBand(Painter& painter, const std::vector<Vec2>& points, const At& at) {
    if (points.size() < 2) return;
    std::vector<Corner> corners;
    std::vector<uint16_t> order;
    for (size_t i = 0; i < points.size(); i++) {
        Vec2 along = (points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0]).Normalized();
        auto [width, colour] = at(i);
        Vec2 side = Vec2{-along.y, along.x} * (width / 2);
        corners.push_back({points[i] + side, {}, colour});
        corners.push_back({points[i] - side, {}, colour});
        if (i == 0) continue;
        uint16_t last = static_cast<uint16_t>(corners.size() - 1);
        for (int back : {3, 2, 1, 1, 2, 0}) order.push_back(static_cast<uint16_t>(last - back));
    }
    painter.Triangles(nullptr, corners, order);
}

}  // namespace

void Line::Draw(Painter& painter) {
    painter.SetSpace({}, painter.SpaceTint());  // its points are those of the world
    DrawBand(painter, points, [&](size_t i) {
        float share = static_cast<float>(i) / static_cast<float>(points.size() - 1);
        return std::pair(width, Lerp(colour, endColour.value_or(colour), share));
    });
}

void Trail::Clear() { steps.clear(); }

void Trail::OnLateFrame() {
    double now = Clock::Now();
    steps.push_back({object->Position(), now});
    std::erase_if(steps, [&](const Step& step) { return step.time < now - static_cast<double>(seconds); });
}

void Trail::Draw(Painter& painter) {
    painter.SetSpace({}, painter.SpaceTint());
    std::vector<Vec2> points;
    for (const Step& step : steps) points.push_back(step.place);
    DrawBand(painter, points, [&](size_t i) {
        float share = static_cast<float>(i) / static_cast<float>(points.size() - 1);
        return std::pair(width * share, colour.WithAlpha(colour.a * share));
    });
}

}  // namespace engine
