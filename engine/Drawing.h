#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/Math.h"
#include "engine/Texture.h"

namespace engine {

/// All that a painter has drawn, one thing over the other. It waits until it is complete: until then new pictures and
/// letters may come into the textures, and what is the same as in the last frame needn't be put on the screen again.
class Drawing {
public:
    /// Premultiplied, up to eight times as bright.
    using VertexColour = std::array<uint16_t, 4>;
    static VertexColour Premultiplied(Colour colour);
    struct Vertex {
        Vec2 place, uv;
        VertexColour colour;
        bool operator==(const Vertex&) const = default;
    };
    /// Pixels from the lower left corner. At its left and right the picture fades.
    struct Clip {
        int x, y, width, height;
        float left = 0, right = 0, fading = 0;
        bool operator==(const Clip&) const = default;
    };
    enum class Mask { None, Shape, Inside, Outside };
    /// What goes out in one call.
    struct Batch {
        const Texture* texture;
        std::optional<Clip> clip;
        Mask mask;
        size_t indicesEnd;
        bool operator==(const Batch&) const = default;
    };
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Batch> batches;

    bool operator==(const Drawing&) const = default;
    void Clear();
    /// Puts it on the screen, or what else is current. That has `resolution` pixels for each of the picture's, either
    /// way.
    void Show(float resolution = 1) const;

    // --- for the renderer
    static void Begin();
    static void End();
    /// Fills everything with a picture, each pixel spread over its neighbours along `next`, the way to the next one.
    static void ShowBlurred(const Texture& picture, Vec2 next);

private:
    struct Call;
    std::vector<Call> Calls() const;
    static void Use(const Batch& batch, float resolution);
};

}  // namespace engine
