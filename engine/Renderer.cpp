#include "engine/Renderer.h"

#include <epoxy/gl.h>
#include <png.h>

#include <algorithm>
#include <unordered_map>

#include "engine/Canvas.h"
#include "engine/Font.h"
#include "engine/Log.h"
#include "engine/Physics.h"
#include "engine/Pixels.h"
#include "engine/Scenes.h"
#include "engine/Sprites.h"
#include "engine/TextureAtlas.h"

namespace engine {

COMPONENT(Visual);

namespace {

constexpr int kBlurScale = 4;  // the blurred picture has so many times fewer pixels each way

/// Something to draw on that isn't the window.
struct Target {
    unsigned frame = 0, texture = 0, stencil = 0;
    int width = 0, height = 0;

    void Make(int newWidth, int newHeight, bool withStencil) {
        Free();
        width = newWidth, height = newHeight;
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        for (int filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        for (int wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
        if (!withStencil) return;
        glGenRenderbuffers(1, &stencil);
        glBindRenderbuffer(GL_RENDERBUFFER, stencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
    }
    void Free() {
        if (frame) glDeleteFramebuffers(1, &frame);
        if (texture) glDeleteTextures(1, &texture);
        if (stencil) glDeleteRenderbuffers(1, &stencil);
        frame = texture = stencil = 0;
    }
    void Use() const {
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glViewport(0, 0, width, height);
    }
    Vec2 Pixel() const { return {1.0f / static_cast<float>(width), 1.0f / static_cast<float>(height)}; }
};
/// What a component is to the renderer. Asked once for each class: a cast for every component in every frame would cost
/// more than drawing it.
enum Kind { kVisual = 1, kCanvas = 2, kSurround = 4, kMask = 8 };
unsigned KindOf(Component& component) {
    static std::unordered_map<const Class*, unsigned> known;
    auto [found, isNew] = known.try_emplace(&component.GetClass(), 0);
    if (isNew) {
        if (dynamic_cast<Visual*>(&component)) found->second |= kVisual;
        if (dynamic_cast<Canvas*>(&component)) found->second |= kCanvas;
        if (dynamic_cast<Surround*>(&component)) found->second |= kSurround;
        if (dynamic_cast<SpriteMask*>(&component)) found->second |= kMask;
    }
    return found->second;
}

Target picture, blurred[2];
std::vector<SpriteMask*> masks;  // of the frame that is drawn
bool running = false;
bool keeping = false;  // every picture, so that it can be saved

/// They are made when they are first needed: a round without a popup never does.
void MakeTargets() {
    int width = Renderer::Width(), height = Renderer::Height();
    picture.Make(width, height, true);
    for (Target& each : blurred) each.Make(std::max(1, width / kBlurScale), std::max(1, height / kBlurScale), false);
}
void FreeTargets() {
    for (Target* each : {&picture, &blurred[0], &blurred[1]}) each->Free();
}

/// Spreads every pixel of the picture over its neighbours.
void BlurPicture(float amount) {
    glDisable(GL_BLEND);
    blurred[0].Use();
    Painter::DrawWhole(picture.texture, Painter::Way::Plain, 1, {});
    for (int i = 0; i < 2; i++) {
        blurred[1].Use();
        Painter::DrawWhole(blurred[0].texture, Painter::Way::BlurAcross, 1, blurred[0].Pixel());
        blurred[0].Use();
        Painter::DrawWhole(blurred[1].texture, Painter::Way::BlurDown, 1, blurred[1].Pixel());
    }
    glEnable(GL_BLEND);
    picture.Use();
    Painter::DrawWhole(blurred[0].texture, Painter::Way::Plain, amount, {});
}

}  // namespace

// --- set-up

void Renderer::Begin(bool keepPictures) {
    keeping = keepPictures;
    Painter::Begin();
    running = true;
    Resize(width, height);
}

void Renderer::Resize(int newWidth, int newHeight) {
    width = newWidth, height = newHeight;
    if (running) FreeTargets();
}

void Renderer::End() {
    if (!std::exchange(running, false)) return;
    TextureAtlas::All().Clear();
    Font::ForgetGlyphs();
    Picture::ForgetTextures();
    FreeTargets();
    Painter::End();
}

// --- what is to be drawn

int Renderer::LayerIndex(const std::string& name) {
    const std::vector<std::string>& layers = Scenes::Layers();
    return static_cast<int>(std::find(layers.begin(), layers.end(), name) - layers.begin());
}

void Renderer::Collect(Object& object, int layer, int order, Colour tint) {
    if (!object.IsActive()) return;
    if (!object.Layer().empty()) layer = LayerIndex(object.Layer());
    if (object.HasOrder()) order = object.Order();
    tint = tint * object.PosedTint();
    for (Component* component : object.components) {
        if (KindOf(*component) & kCanvas) {
            Canvas* canvas = static_cast<Canvas*>(component);
            if (!canvas->IsActiveAndEnabled()) return;
            if (canvas->on == Canvas::On::screen) {
                screens.emplace_back(canvas, tint);
            } else {
                bool above = canvas->on == Canvas::On::camera && object.Layer().empty();
                items.push_back({above ? LayerIndex("") : layer, above ? canvas->order : order, nullptr, canvas, tint});
            }
            return CollectBelowCanvas(object, layer, order, tint);
        }
    }
    for (Component* component : object.components) {
        unsigned kind = KindOf(*component);
        if (kind & kMask && component->IsActiveAndEnabled()) masks.push_back(static_cast<SpriteMask*>(component));
        if (!(kind & kVisual)) continue;
        Visual* visual = static_cast<Visual*>(component);
        if (visual->visible && visual->IsActiveAndEnabled()) items.push_back({layer, order, visual, nullptr, tint});
    }
    for (Object* child : object.children) Collect(*child, layer, order, tint);
}

/// What has no place on the screen belongs to the world, wherever it hangs; a screen inside another is one of its own.
void Renderer::CollectBelowCanvas(Object& object, int layer, int order, Colour tint) {
    for (Object* child : object.children) {
        if (!child->IsActive()) continue;
        if (!child->HasRectangle() || child->Find<Canvas>()) {
            Collect(*child, layer, order, tint);
        } else {
            CollectBelowCanvas(*child, layer, order, tint * child->PosedTint());
        }
    }
}

// --- drawing

/// What one can't draw doesn't take the others away.
static void DrawGuarded(Visual& visual, Painter& painter) {
    Log::Guard([&] { return "in the drawing of " + visual.object->Path(); }, [&] { visual.Draw(painter); });
}

void Renderer::DrawCanvas(Painter& painter, Object& object, Colour tint) {
    tint = tint * object.PosedTint();
    std::vector<Surround*> surrounds;
    std::vector<Visual*> visuals;
    for (Component* component : object.components) {
        unsigned kind = KindOf(*component);
        if (kind & kSurround) {
            Surround* surround = dynamic_cast<Surround*>(component);
            painter.SetSpace(object.ToWorld());
            surround->BeginDraw(painter);
            surrounds.push_back(surround);
        }
        if (!(kind & kVisual)) continue;
        Visual* visual = static_cast<Visual*>(component);
        if (visual->visible && visual->IsActiveAndEnabled()) visuals.push_back(visual);
    }
    std::stable_sort(visuals.begin(), visuals.end(), [](Visual* a, Visual* b) { return a->Level() < b->Level(); });
    for (Visual* visual : visuals) {
        painter.SetSpace(object.ToWorld(), tint);
        DrawGuarded(*visual, painter);
    }
    std::vector<Object*> children(object.children);
    std::stable_sort(children.begin(), children.end(), [](Object* a, Object* b) { return a->Order() < b->Order(); });
    for (Object* child : children) {
        if (child->IsActive() && child->HasRectangle() && !child->Find<Canvas>()) DrawCanvas(painter, *child, tint);
    }
    for (size_t i = surrounds.size(); i > 0; i--) surrounds[i - 1]->EndDraw(painter);
}

void Renderer::DrawWorld(Painter& painter) {
    std::stable_sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
        return std::pair(a.layer, a.order) < std::pair(b.layer, b.order);
    });
    Affine world = Camera::WorldToPicture(), screen = Canvas::ScreenToPicture();
    painter.SetProjection(world);
    for (const Item& item : items) {
        if (item.canvas) {
            painter.SetProjection(item.canvas->on == Canvas::On::camera ? screen : world * item.canvas->UnitsToWorld());
            DrawCanvas(painter, *item.canvas->object, item.tint * Colour{});
            painter.SetProjection(world);
            continue;
        }
        SpriteMask* mask = nullptr;
        for (SpriteMask* each : masks) {
            bool inside =
                LayerIndex(each->layer) == item.layer && item.order >= each->fromOrder && item.order <= each->toOrder;
            if (inside) mask = each;
        }
        if (mask) {
            painter.SetSpace(mask->object->ToWorld());
            painter.BeginMask(*mask->picture, {}, Sprite::ScaleOf(*mask->picture), mask->showOutside);
        }
        painter.SetSpace(item.visual->object->ToWorld(), item.tint);
        DrawGuarded(*item.visual, painter);
        if (mask) painter.EndMask();
    }
}

void Renderer::DrawFrame() {
    Physics::DrawnPlaces places;
    bool viaPicture;
    do {
        items.clear();
        masks.clear();
        screens.clear();
        for (Object* top : World::Tops()) Collect(*top, LayerIndex(""), 0, {});
        // What is neither kept nor blurred goes straight to the window: a copy costs as much as a busy scene.
        viaPicture = keeping || blur > 0;
        if (viaPicture && !picture.frame) MakeTargets();
        glBindFramebuffer(GL_FRAMEBUFFER, viaPicture ? picture.frame : 0);
        glViewport(0, 0, width, height);
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0.1f, 0.07f, 0.19f, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

        Painter painter;
        DrawWorld(painter);
        std::stable_sort(screens.begin(), screens.end(),
                         [](auto& a, auto& b) { return a.first->order < b.first->order; });
        painter.SetProjection(Canvas::ScreenToPicture());
        bool hasToBlur = blur > 0;
        for (auto& [canvas, tint] : screens) {
            if (hasToBlur && canvas->order >= kAboveBlur) {
                painter.Flush();
                BlurPicture(blur);
                hasToBlur = false;
            }
            DrawCanvas(painter, *canvas->object, tint);
        }
        painter.Flush();
        if (hasToBlur) BlurPicture(blur);
    } while (LoadMissingPictures());
    if (!viaPicture) return;

    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Renderer::SavePicture(const std::string& file) {
    std::vector<uint8_t> rgba(static_cast<size_t>(width * height) * 4);
    picture.Use();
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
    std::vector<uint8_t> rgb(static_cast<size_t>(width * height) * 3);
    for (size_t i = 0; i < rgb.size(); i++) rgb[i] = rgba[i / 3 * 4 + i % 3];
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    image.format = PNG_FORMAT_RGB;
    image.flags = PNG_IMAGE_FLAG_FAST;
    // The first row is the lowest one.
    if (!png_image_write_to_file(&image, file.c_str(), 0, rgb.data(), -width * 3, nullptr))
        Log::Error("can't write " + file);
}

}  // namespace engine
