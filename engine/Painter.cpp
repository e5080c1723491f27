#include "engine/Painter.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>
#include <tuple>

#include "engine/Log.h"
#include "engine/Picture.h"
#include "engine/Renderer.h"

namespace engine {
namespace {

struct Vertex {
    Vec2 place, uv;
    std::array<uint16_t, 4> colour;  // premultiplied, up to eight times as bright
};

/// What waits to be drawn.
std::vector<Vertex> vertices;
std::vector<uint32_t> indices;
const Texture* batchTexture = nullptr;

unsigned program = 0, fadingProgram = 0, maskProgram = 0, blurProgram = 0;
std::unique_ptr<Texture> plain;  // for areas while nothing else has been drawn
int ends = 0;                    // of a clip
unsigned emptyArray = 0;

// Drivers without a graphics card have a fast way for what draws pictures. It wants high precision, the colour before
// the place in the picture, and pixels in the order blue, green, red, alpha.
constexpr const char* kVertexShader = R"(#version 300 es
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 colour;
out vec4 tint;
out vec2 at;
void main() {
    gl_Position = vec4(place, 0.0, 1.0);
    at = uv;
    tint = colour * 8.0;
})";
constexpr const char* kPixelShader = R"(#version 300 es
precision highp float;
uniform highp sampler2D picture;
in vec4 tint;
in vec2 at;
out vec4 pixel;
void main() { pixel = texture(picture, at) * tint; })";
/// The same with soft ends at the left and right: a program of its own, because every pixel would pay for it.
constexpr const char* kFadingShader = R"(#version 300 es
precision highp float;
uniform highp sampler2D picture;
uniform vec3 ends;  // left, right, and over how many pixels they fade
in vec4 tint;
in vec2 at;
out vec4 pixel;
void main() {
    float inside = min(gl_FragCoord.x - ends.x, ends.y - gl_FragCoord.x);
    pixel = texture(picture, at) * tint * clamp(inside / ends.z, 0.0, 1.0);
})";
constexpr const char* kMaskShader = R"(#version 300 es
precision highp float;
uniform highp sampler2D picture;
in vec4 tint;
in vec2 at;
out vec4 pixel;
void main() {
    if (texture(picture, at).a < 0.5) discard;
    pixel = vec4(0.0);
})";
constexpr const char* kWholeShader = R"(#version 300 es
out vec2 at;
void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
})";
constexpr const char* kBlurShader = R"(#version 300 es
precision highp float;
uniform highp sampler2D picture;
uniform vec2 next;
in vec2 at;
out vec4 pixel;
void main() {
    vec3 sum = texture(picture, at).rgb * 0.227;
    sum += (texture(picture, at + next * 1.385).rgb + texture(picture, at - next * 1.385).rgb) * 0.316;
    sum += (texture(picture, at + next * 3.231).rgb + texture(picture, at - next * 3.231).rgb) * 0.0703;
    pixel = vec4(sum, 1.0);
})";

unsigned Compile(unsigned kind, const char* text) {
    unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int worked = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &worked);
    if (!worked) {
        char message[1024] = "";
        glGetShaderInfoLog(shader, sizeof(message), nullptr, message);
        throw ProgramError(std::string("a shader doesn't compile: ") + message);
    }
    return shader;
}

unsigned Link(const char* vertexText, const char* pixelText) {
    unsigned linked = glCreateProgram();
    glAttachShader(linked, Compile(GL_VERTEX_SHADER, vertexText));
    glAttachShader(linked, Compile(GL_FRAGMENT_SHADER, pixelText));
    glLinkProgram(linked);
    return linked;
}

std::array<uint16_t, 4> Premultiplied(Colour c) {
    auto part = [](float share) { return static_cast<uint16_t>(std::clamp(share, 0.0f, 8.0f) / 8 * 65535 + 0.5f); };
    return {part(c.r * c.a), part(c.g * c.a), part(c.b * c.a), part(std::min(c.a, 1.0f))};
}

bool IsSolid(uint32_t corner) { return vertices[corner].colour[3] == Premultiplied({})[3]; }

template <class Batch>
bool CanJoin(const Batch& a, const Batch& b) {
    auto clip = [](const Batch& batch) {
        auto area = batch.clip.value_or(typename decltype(batch.clip)::value_type{});
        return std::tuple(area.x, area.y, area.width, area.height, area.left, area.right, area.fading);
    };
    using Mask = decltype(a.mask);
    return a.texture == b.texture && a.mask == Mask::None && b.mask == Mask::None &&
           a.clip.has_value() == b.clip.has_value() && clip(a) == clip(b);
}

template <class Batch>
struct Call {
    const Batch* like;
    Bounds area;
    std::vector<uint32_t> indices;
};

/// Batches go out together if nothing that was drawn between them touches the later one: changing the texture costs
/// more than what is drawn.
template <class Batch>
std::vector<Call<Batch>> CallsOf(const std::vector<Batch>& batches) {
    constexpr size_t kMostBetween = 30;
    std::vector<Call<Batch>> calls;
    size_t vertex = 0, index = 0;
    for (const Batch& batch : batches) {
        Bounds area = vertex < vertices.size() ? Bounds{vertices[vertex].place, vertices[vertex].place} : Bounds{};
        for (; vertex < batch.verticesEnd; vertex++) area.Include(vertices[vertex].place);
        Call<Batch>* home = nullptr;
        for (size_t i = calls.size(); i > 0 && calls.size() - i < kMostBetween && !home; i--) {
            if (CanJoin(*calls[i - 1].like, batch)) {
                home = &calls[i - 1];
            } else if (calls[i - 1].area.Overlaps(area)) {
                break;
            }
        }
        if (!home) home = &calls.emplace_back(Call<Batch>{&batch, area, {}});
        home->area.Include(area.min);
        home->area.Include(area.max);
        home->indices.insert(home->indices.end(), indices.begin() + static_cast<std::ptrdiff_t>(index),
                             indices.begin() + static_cast<std::ptrdiff_t>(batch.indicesEnd));
        index = batch.indicesEnd;
    }
    return calls;
}

}  // namespace

// --- textures

Texture::Texture(int width, int height, bool withWhiteSpot) {
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
    for (int wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    for (int filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    if (!withWhiteSpot) return;
    Update(0, 0, kWhiteSpot, kWhiteSpot, std::vector<uint8_t>(kWhiteSpot * kWhiteSpot * 4, 255).data());
    white = Vec2{kWhiteSpot / 2.0f / static_cast<float>(width), kWhiteSpot / 2.0f / static_cast<float>(height)};
}

Texture::~Texture() {
    if (batchTexture == this) batchTexture = plain.get();
    glDeleteTextures(1, &id);
}

void Texture::Update(int x, int y, int width, int height, const uint8_t* bgra) {
    glBindTexture(GL_TEXTURE_2D, id);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_BGRA_EXT, GL_UNSIGNED_BYTE, bgra);
}

// --- set-up

void Painter::Begin() {
    program = Link(kVertexShader, kPixelShader);
    fadingProgram = Link(kVertexShader, kFadingShader);
    ends = glGetUniformLocation(fadingProgram, "ends");
    maskProgram = Link(kVertexShader, kMaskShader);
    blurProgram = Link(kWholeShader, kBlurShader);
    glReleaseShaderCompiler();  // it would keep 6 MB
    plain = std::make_unique<Texture>(Texture::kWhiteSpot, Texture::kWhiteSpot, true);
    batchTexture = plain.get();

    glGenVertexArrays(1, &emptyArray);
    for (unsigned each : {0, 1, 2}) glEnableVertexAttribArray(each);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glClearColor(0.1f, 0.07f, 0.19f, 1);
}

void Painter::End() {
    for (unsigned* each : {&program, &fadingProgram, &maskProgram, &blurProgram})
        glDeleteProgram(std::exchange(*each, 0));
    plain.reset();
    glDeleteVertexArrays(1, &emptyArray);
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

void Painter::Triangles(const Texture* texture, std::span<const Corner> corners, std::span<const uint16_t> order) {
    if (tint.a <= 0 || corners.empty()) return;
    bool isPlain = !texture;
    if (isPlain) texture = batchTexture->white == Vec2{} ? plain.get() : batchTexture;
    if (texture != batchTexture) EndBatch();
    batchTexture = texture;
    size_t first = vertices.size();
    Vec2 start = toPicture * corners.front().place;
    Bounds seen{start, start};
    Colour colour = corners.front().colour;  // mostly that of all
    std::array<uint16_t, 4> bytes = Premultiplied(colour * tint);
    for (const Corner& corner : corners) {
        Vec2 place = toPicture * corner.place;
        seen.Include(place);
        if (corner.colour != colour) bytes = Premultiplied((colour = corner.colour) * tint);
        vertices.push_back({place, isPlain ? texture->white : corner.uv, bytes});
    }
    constexpr Bounds kPicture{{-1, -1}, {1, 1}};
    if (!seen.Overlaps(kPicture)) return vertices.resize(first);
    for (uint16_t index : order) indices.push_back(static_cast<uint32_t>(first + index));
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

const Picture::Version& Painter::VersionOf(const Picture& picture, float scale) const {
    auto pixels = [scale](const Affine& space) {
        Vec2 half{static_cast<float>(Renderer::Width()) / 2, static_cast<float>(Renderer::Height()) / 2};
        return scale * std::max((space.Direction({1, 0}) * half).Length(), (space.Direction({0, 1}) * half).Length());
    };
    return picture.For(pixels(toPicture), pixels(projection));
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
    bool isEmpty = indices.size() == (batches.empty() ? 0 : batches.back().indicesEnd);
    if (isEmpty && mask != Mask::Shape) return;  // nothing of the shape is seen: then that counts
    std::optional<PixelArea> clip = clips.empty() ? std::nullopt : std::optional(clips.back());
    batches.push_back({batchTexture, clip, mask, vertices.size(), indices.size()});
}

void Painter::Use(const Batch& batch) const {
    if (batch.clip) {
        auto pixels = [this](int full) { return static_cast<int>(std::lround(static_cast<float>(full) * resolution)); };
        int left = pixels(batch.clip->x), bottom = pixels(batch.clip->y);
        glScissor(left, bottom, pixels(batch.clip->x + batch.clip->width) - left,
                  pixels(batch.clip->y + batch.clip->height) - bottom);
    }
    (batch.clip ? glEnable : glDisable)(GL_SCISSOR_TEST);
    bool isShape = batch.mask == Mask::Shape, isFading = !isShape && batch.clip && batch.clip->fading > 0;
    if (isShape) glClear(GL_STENCIL_BUFFER_BIT);
    (batch.mask == Mask::None ? glDisable : glEnable)(GL_STENCIL_TEST);
    glStencilFunc(isShape ? GL_ALWAYS : batch.mask == Mask::Outside ? GL_NOTEQUAL : GL_EQUAL, 1, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, isShape ? GL_REPLACE : GL_KEEP);
    glUseProgram(isShape ? maskProgram : isFading ? fadingProgram : program);
    if (isFading) {
        const PixelArea& clip = *batch.clip;
        glUniform3f(ends, clip.left * resolution, clip.right * resolution, clip.fading * resolution);
    }
    glBindTexture(GL_TEXTURE_2D, batch.texture->id);
}

void Painter::Flush() {
    EndBatch();
    if (vertices.empty()) return batches.clear();
    glBindVertexArray(0);
    // Straight from here: buffers would cost more than the drawing.
    auto attribute = [](unsigned number, int count, unsigned kind, size_t offset) {
        const char* first = reinterpret_cast<const char*>(vertices.data());
        glVertexAttribPointer(number, count, kind, true, sizeof(Vertex), first + offset);
    };
    attribute(0, 2, GL_FLOAT, offsetof(Vertex, place));
    attribute(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    attribute(2, 4, GL_UNSIGNED_SHORT, offsetof(Vertex, colour));
    for (const auto& call : CallsOf(batches)) {
        Use(*call.like);
        bool covers = call.like->texture->isSolid && std::ranges::all_of(call.indices, IsSolid);
        (covers ? glDisable : glEnable)(GL_BLEND);
        if (!call.indices.empty())
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(call.indices.size()), GL_UNSIGNED_INT,
                           call.indices.data());
    }
    glEnable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    batches.clear();
    vertices.clear();
    indices.clear();
}

// --- what is seen

/// Where an area lies in the picture, from below.
Bounds Painter::Pixels(const Bounds& area) const {
    Vec2 half{static_cast<float>(Renderer::Width()) / 2, static_cast<float>(Renderer::Height()) / 2};
    Vec2 start = (toPicture * area.min + Vec2{1, 1}) * half;
    Bounds pixels{start, start};
    for (Vec2 corner : {area.max, Vec2{area.min.x, area.max.y}, Vec2{area.max.x, area.min.y}})
        pixels.Include((toPicture * corner + Vec2{1, 1}) * half);
    return pixels;
}

/// The pixels outside which nothing is drawn now.
Bounds Painter::Limits() const {
    if (clips.empty()) return {{}, {static_cast<float>(Renderer::Width()), static_cast<float>(Renderer::Height())}};
    const PixelArea& clip = clips.back();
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

void Painter::PushClip(const Bounds& area, float fading) {
    EndBatch();
    Bounds seen = Pixels(area);
    auto whole = [](float pixel) { return static_cast<int>(std::lround(pixel)); };
    int left = whole(seen.min.x), right = whole(seen.max.x), bottom = whole(seen.min.y), top = whole(seen.max.y);
    PixelArea faded{0, 0, 0, 0, static_cast<float>(left), static_cast<float>(right), fading * Renderer::UnitPixels()};
    if (!clips.empty()) {
        const PixelArea& outer = clips.back();
        if (fading == 0) faded = outer;
        left = std::max(left, outer.x), right = std::min(right, outer.x + outer.width);
        bottom = std::max(bottom, outer.y), top = std::min(top, outer.y + outer.height);
    }
    clips.push_back(
        {left, bottom, std::max(0, right - left), std::max(0, top - bottom), faded.left, faded.right, faded.fading});
}

void Painter::PopClip() {
    EndBatch();
    clips.pop_back();
}

void Painter::BeginMask(const Picture& shape, Vec2 at, float scale, bool outside) {
    EndBatch();
    mask = Mask::Shape;
    Draw(shape, at, scale);
    EndBatch();
    mask = outside ? Mask::Outside : Mask::Inside;
}

void Painter::EndMask() {
    EndBatch();
    mask = Mask::None;
}

void Painter::DrawBlurred(const Texture& picture, Vec2 next) {
    glUseProgram(blurProgram);
    glUniform2f(glGetUniformLocation(blurProgram, "next"), next.x, next.y);
    glBindTexture(GL_TEXTURE_2D, picture.id);
    glBindVertexArray(emptyArray);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace engine
