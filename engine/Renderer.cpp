#include "engine/Renderer.h"

#include <epoxy/gl.h>
#include <png.h>

#include <algorithm>
#include <unordered_map>

#include "engine/Canvas.h"
#include "engine/Font.h"
#include "engine/Log.h"
#include "engine/Physics.h"
#include "engine/Scenes.h"
#include "engine/Sprites.h"
#include "engine/TextureAtlas.h"

namespace engine {

COMPONENT(Visual);

namespace {

constexpr int kBlurScale = 4;  // the blurred picture has so many times fewer pixels each way

/// Something to draw on: the window, or else a texture.
struct Target {
    int width = 0, height = 0;
    unsigned frame = 0, stencil = 0;
    std::unique_ptr<Texture> texture;

    void Make(int newWidth, int newHeight) {
        width = newWidth, height = newHeight;
        texture = std::make_unique<Texture>(width, height);
        texture->isSolid = true;
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->Id(), 0);
    }
    /// Only for masks: drivers without a graphics card draw much faster where there is none.
    void AddStencil() {
        if (stencil) return;
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glGenRenderbuffers(1, &stencil);
        glBindRenderbuffer(GL_RENDERBUFFER, stencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
    }
    void Free() {
        if (!texture) return;
        texture.reset();
        glDeleteFramebuffers(1, &frame);
        glDeleteRenderbuffers(1, &stencil);
        stencil = 0;
    }
    void Use() const {
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glViewport(0, 0, width, height);
    }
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

Target window, picture, blurred[2];
std::vector<SpriteMask*> masks;  // of the frame that is drawn
bool running = false;
bool keeping = false;  // every picture, so that it can be saved

/// What a frame consists of.
struct Frame {
    Drawing below, above;  // of the blur
    float blur = 0;
    int updates = 0;  // of textures
    bool operator==(const Frame&) const = default;
};
Frame frame, last;

/// It is made when it is first needed: a round without a popup never does.
Target& Made(Target& target, int scale) {
    if (!target.texture) target.Make(std::max(1, window.width / scale), std::max(1, window.height / scale));
    return target;
}
void FreeTargets() {
    for (Target* each : {&picture, &blurred[0], &blurred[1]}) each->Free();
    Renderer::DrawAnew();
}

constexpr Bounds kWhole{{-1, -1}, {1, 1}};

/// Over everything. The first row of a target is the lowest.
void Lay(const Target& from, Drawing& to, float alpha = 1) {
    Painter(to).Quad(from.texture.get(), kWhole, {{0, 1}, {1, 0}}, {1, 1, 1, alpha});
}

/// Spreads every pixel of the small picture over its neighbours.
void BlurSmall() {
    const Target& small = Made(blurred[0], kBlurScale);
    const Target& other = Made(blurred[1], kBlurScale);
    Vec2 pixel{1.0f / static_cast<float>(small.width), 1.0f / static_cast<float>(small.height)};
    glDisable(GL_BLEND);
    for (int i = 0; i < 2; i++) {
        other.Use();
        Drawing::ShowBlurred(*small.texture, {pixel.x, 0});
        small.Use();
        Drawing::ShowBlurred(*other.texture, {0, pixel.y});
    }
    glEnable(GL_BLEND);
}

/// Drivers finish a program when it first draws: better while the game loads than at the first popup.
void UseAllPrograms() {
    constexpr Colour kUnseen{0, 0, 0, 0.001f};
    Drawing unseen;
    {
        Painter painter(unseen);
        painter.Fill(kWhole, kUnseen);
        painter.PushClip(kWhole, 1);
        painter.Fill(kWhole, kUnseen);
    }
    for (const Target* on : {&Made(blurred[0], kBlurScale), &window}) {
        on->Use();
        unseen.Show();
    }
    BlurSmall();
    FreeTargets();
}

}  // namespace

// --- set-up

void Renderer::Begin(bool keepPictures) {
    keeping = keepPictures;
    Drawing::Begin();
    running = true;
    Resize(width, windowHeight);
}

/// In a window that is narrower than 4:3, such as half a screen, the picture keeps this shape: what stands at its sides
/// would be lost.
void Renderer::Resize(int newWidth, int newHeight) {
    windowHeight = newHeight;
    window.width = width = newWidth, window.height = height = std::min(newHeight, std::max(1, newWidth * 3 / 4));
    if (running) FreeTargets();
}

Vec2 Renderer::PixelAt(Vec2 share) {
    return {share.x * static_cast<float>(width),
            (1 - share.y) * static_cast<float>(windowHeight) - static_cast<float>(EmptyRows())};
}

void Renderer::DrawAnew() { frame.updates = 0; }

void Renderer::End() {
    if (!std::exchange(running, false)) return;
    TextureAtlas::Letters().Clear();
    TextureAtlas::Pictures().Clear();
    Font::ForgetGlyphs();
    Picture::ForgetTextures();
    FreeTargets();
    Drawing::End();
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
        if (kind & kMask && component->IsActiveAndEnabled()) {
            auto mask = static_cast<SpriteMask*>(component);
            if (mask->picture) masks.push_back(mask);
        }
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
        if (painter.Sees(visual->Area())) DrawGuarded(*visual, painter);
    }
    std::vector<Object*> children(object.children);
    std::stable_sort(children.begin(), children.end(), [](Object* a, Object* b) { return a->Order() < b->Order(); });
    for (Object* child : children) {
        if (child->IsActive() && child->HasRectangle() && !child->Find<Canvas>()) DrawCanvas(painter, *child, tint);
    }
    for (size_t i = surrounds.size(); i > 0; i--) surrounds[i - 1]->EndDraw(painter);
}

void Renderer::DrawWorld(Drawing& drawing) {
    std::stable_sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
        return std::pair(a.layer, a.order) < std::pair(b.layer, b.order);
    });
    Affine world = Camera::WorldToPicture(), screen = Canvas::ScreenToPicture();
    Painter painter(drawing, world);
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

void Renderer::Compose() {
    items.clear();
    masks.clear();
    screens.clear();
    for (Object* top : World::Tops()) Collect(*top, LayerIndex(""), 0, {});
    std::stable_sort(screens.begin(), screens.end(), [](auto& a, auto& b) { return a.first->order < b.first->order; });
    std::swap(frame, last);
    frame.below.Clear();
    frame.above.Clear();
    frame.blur = blur;
    DrawWorld(frame.below);
    if (blur > 0) Lay(Made(blurred[0], kBlurScale), frame.above, blur);
    for (auto& [canvas, tint] : screens) {
        Painter painter(blur > 0 && canvas->order >= kAboveBlur ? frame.above : frame.below, Canvas::ScreenToPicture());
        DrawCanvas(painter, *canvas->object, tint);
    }
    frame.updates = Texture::Updates();
}

bool Renderer::DrawFrame() {
    Physics::DrawnPlaces places;
    static int frames = 0;
    if (++frames == 2) UseAllPrograms();
    Compose();
    for (TextureAtlas* atlas : {&TextureAtlas::Letters(), &TextureAtlas::Pictures()}) {
        if (Texture::Updates() == last.updates) atlas->Prepare();  // one a frame
    }
    if (frame == last) return false;

    // What fills the window and is neither kept, masked nor blurred in part goes straight to it: a copy costs as much
    // as a busy scene. What is wholly blurred is drawn as small as its blur, and stays while nothing moves behind it.
    bool viaPicture = keeping || EmptyRows() > 0 || !masks.empty() || (blur > 0 && blur < 1);
    const Target& whole = viaPicture ? Made(picture, 1) : window;
    Target& below = blur >= 1 ? blurred[0] : viaPicture ? picture : window;
    bool isBlurred = blur >= 1 && last.blur >= 1 && frame.updates == last.updates && frame.below == last.below;
    if (!isBlurred) {
        if (!masks.empty()) below.AddStencil();
        below.Use();
        glClear(GL_COLOR_BUFFER_BIT);
        frame.below.Show(static_cast<float>(below.width) / static_cast<float>(width));
        if (blur > 0 && blur < 1) {
            Drawing copy;
            Lay(whole, copy);
            blurred[0].Use();
            copy.Show();
        }
        if (blur > 0) BlurSmall();
    }
    whole.Use();
    frame.above.Show();
    if (!viaPicture) return true;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    if (EmptyRows() > 0) glClear(GL_COLOR_BUFFER_BIT);
    glBlitFramebuffer(0, 0, width, height, 0, EmptyRows(), width, EmptyRows() + height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    return true;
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
