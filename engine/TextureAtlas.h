#pragma once

#include <memory>
#include <vector>

#include "engine/Math.h"

namespace engine {

class Texture;

/// Lays small pictures and letters side by side on large textures, in the order in which they are first needed: what is
/// seen together lies together and goes out in few calls.
class TextureAtlas {
public:
    static TextureAtlas& All();

    struct Place {
        const Texture* texture = nullptr;
        Bounds uv;            ///< y down
        bool hasRim = false;  ///< an empty pixel on every side
    };
    /// Pixels with their alpha multiplied in. What is too large gets a texture of its own.
    Place Add(int width, int height, const uint8_t* rgba);
    void Clear();

private:
    struct Sheet {
        std::unique_ptr<Texture> texture;
        int x, y, rowHeight;  // where the next one goes
    };
    static Sheet NewSheet();
    std::vector<Sheet> sheets;
    std::vector<std::unique_ptr<Texture>> large;
};

}  // namespace engine
