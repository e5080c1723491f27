#include "engine/Drawing.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>
#include <span>
#include <string>
#include <utility>

#include "engine/Log.h"

namespace engine {
namespace {

unsigned program = 0, fadingProgram = 0, maskProgram = 0, blurProgram = 0;
int ends = 0;  // of a clip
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

}  // namespace

// --- set-up

void Drawing::Begin() {
    program = Link(kVertexShader, kPixelShader);
    fadingProgram = Link(kVertexShader, kFadingShader);
    ends = glGetUniformLocation(fadingProgram, "ends");
    maskProgram = Link(kVertexShader, kMaskShader);
    blurProgram = Link(kWholeShader, kBlurShader);
    glReleaseShaderCompiler();  // it would keep 6 MB

    glGenVertexArrays(1, &emptyArray);
    for (unsigned each : {0, 1, 2}) glEnableVertexAttribArray(each);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glClearColor(0.1f, 0.07f, 0.19f, 1);
}

void Drawing::End() {
    for (unsigned* each : {&program, &fadingProgram, &maskProgram, &blurProgram})
        glDeleteProgram(std::exchange(*each, 0));
    glDeleteVertexArrays(1, &emptyArray);
}

// --- calls

Drawing::VertexColour Drawing::Premultiplied(Colour c) {
    auto part = [](float share) { return static_cast<uint16_t>(std::clamp(share, 0.0f, 8.0f) / 8 * 65535 + 0.5f); };
    return {part(c.r * c.a), part(c.g * c.a), part(c.b * c.a), part(std::min(c.a, 1.0f))};
}

void Drawing::Clear() {
    vertices.clear();
    indices.clear();
    batches.clear();
}

struct Drawing::Call {
    const Batch* like;
    Bounds area;
    std::vector<uint32_t> indices;

    bool CanTake(const Batch& batch) const {
        return batch.texture == like->texture && batch.mask == Mask::None && like->mask == Mask::None &&
               batch.clip == like->clip;
    }
};

/// Batches go out together if nothing that was drawn between them touches the later one: changing the texture costs
/// more than what is drawn.
std::vector<Drawing::Call> Drawing::Calls() const {
    constexpr size_t kMostBetween = 30;
    std::vector<Call> calls;
    size_t index = 0;
    for (const Batch& batch : batches) {
        std::span own = std::span(indices).subspan(index, batch.indicesEnd - index);
        index = batch.indicesEnd;
        Vec2 start = own.empty() ? Vec2{} : vertices[own.front()].place;
        Bounds area{start, start};
        for (uint32_t each : own) area.Include(vertices[each].place);
        Call* home = nullptr;
        for (size_t i = calls.size(); i > 0 && calls.size() - i < kMostBetween; i--) {
            if (calls[i - 1].CanTake(batch)) home = &calls[i - 1];
            if (calls[i - 1].area.Overlaps(area)) break;
        }
        if (!home) home = &calls.emplace_back(Call{&batch, area, {}});
        home->area.Include(area.min);
        home->area.Include(area.max);
        home->indices.insert(home->indices.end(), own.begin(), own.end());
    }
    return calls;
}

void Drawing::Use(const Batch& batch, float resolution) {
    if (batch.clip) {
        auto pixels = [&](int full) { return static_cast<int>(std::lround(static_cast<float>(full) * resolution)); };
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
        const Clip& clip = *batch.clip;
        glUniform3f(ends, clip.left * resolution, clip.right * resolution, clip.fading * resolution);
    }
    glBindTexture(GL_TEXTURE_2D, batch.texture->Id());
}

void Drawing::Show(float resolution) const {
    if (vertices.empty()) return;
    glBindVertexArray(0);
    // Straight from here: buffers would cost more than the drawing.
    auto attribute = [this](unsigned number, int count, unsigned kind, size_t offset) {
        const char* first = reinterpret_cast<const char*>(vertices.data());
        glVertexAttribPointer(number, count, kind, true, sizeof(Vertex), first + offset);
    };
    attribute(0, 2, GL_FLOAT, offsetof(Vertex, place));
    attribute(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    attribute(2, 4, GL_UNSIGNED_SHORT, offsetof(Vertex, colour));
    auto isSolid = [this](uint32_t corner) { return vertices[corner].colour[3] == Premultiplied({})[3]; };
    for (const Call& call : Calls()) {
        Use(*call.like, resolution);
        bool covers = call.like->texture->isSolid && std::ranges::all_of(call.indices, isSolid);
        (covers ? glDisable : glEnable)(GL_BLEND);
        if (!call.indices.empty())
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(call.indices.size()), GL_UNSIGNED_INT,
                           call.indices.data());
    }
    glEnable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
}

void Drawing::ShowBlurred(const Texture& picture, Vec2 next) {
    glUseProgram(blurProgram);
    glUniform2f(glGetUniformLocation(blurProgram, "next"), next.x, next.y);
    glBindTexture(GL_TEXTURE_2D, picture.Id());
    glBindVertexArray(emptyArray);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace engine
