#include "engine/Canvas.h"

#include "engine/Layout.h"
#include "engine/Renderer.h"

namespace engine {

COMPONENT(Camera);
COMPONENT(Canvas);

namespace {

Vec2 PictureToPixel(Vec2 place) {
    return Vec2{(place.x + 1) / 2 * static_cast<float>(Renderer::Width()),
                (place.y + 1) / 2 * static_cast<float>(Renderer::Height())};
}
Vec2 PixelToPicture(Vec2 pixel) {
    return {pixel.x / static_cast<float>(Renderer::Width()) * 2 - 1,
            pixel.y / static_cast<float>(Renderer::Height()) * 2 - 1};
}

}  // namespace

// --- cameras

Ref<Camera> Camera::Main() { return active.empty() ? nullptr : active.front(); }

float Camera::Aspect() const { return static_cast<float>(Renderer::Width()) / static_cast<float>(Renderer::Height()); }

Affine Camera::WorldToPicture() {
    Ref<Camera> main = Main();
    if (!main) return Affine::Place({}, 0, {0.1f, 0.2f});
    Affine turned = Affine::Place(main->object->Position(), main->object->Angle(), {1, 1}).Inverse();
    return Affine::Place({}, 0, {1 / (main->size * main->Aspect()), 1 / main->size}) * turned;
}

Vec2 Camera::ScreenToWorld(Vec2 pixel) const {
    Vec2 share = PixelToPicture(pixel);
    return Affine::Place(object->Position(), object->Angle(), {1, 1}) * Vec2{share.x * size * Aspect(), share.y * size};
}
Vec2 Camera::WorldToScreen(Vec2 world) const { return PictureToPixel(WorldToPicture() * world); }
Vec2 Camera::WorldToViewport(Vec2 world) const { return (WorldToPicture() * world + Vec2{1, 1}) * 0.5f; }

Bounds Camera::View() const {
    Vec2 half{size * Aspect(), size};
    return {object->Position() - half, object->Position() + half};
}

// --- canvases

void Canvas::OnCreated() {
    if (!object->HasRectangle()) object->SetRectangle({});
    Layout::Changed(*object);
}

Vec2 Canvas::ScreenSize() {
    return Vec2{static_cast<float>(Renderer::Width()), static_cast<float>(Renderer::Height())} / Renderer::UnitPixels();
}

Affine Canvas::ScreenToPicture() {
    Vec2 size = ScreenSize();
    return Affine::Place({}, 0, {2 / size.x, 2 / size.y});
}

Affine Canvas::UnitsToWorld() const {
    const Affine& place = object->ToWorld();
    return place * Affine::Place({}, 0, {1 / kUnitsOfWorld, 1 / kUnitsOfWorld}) * place.Inverse();
}

Affine Canvas::ToPicture() const {
    return on == On::world ? Camera::WorldToPicture() * UnitsToWorld() : ScreenToPicture();
}

Vec2 Canvas::PixelToLocal(Vec2 pixel, const Object& target) const {
    return (ToPicture() * target.ToWorld()).Inverse() * PixelToPicture(pixel);
}
Vec2 Canvas::LocalToPixel(Vec2 local, const Object& target) const {
    return PictureToPixel(ToPicture() * target.ToWorld() * local);
}

}  // namespace engine
