#pragma once

#include <memory>
#include <vector>

#include "engine/Math.h"

namespace engine {

class Texture;

/// Lays small pictures side by side on large textures, in the order in which they are first needed: what is seen together
/// lies together and goes out in few calls.
class TextureAtlas {
public:
    static TextureAtlas& Pictures();
    static TextureAtlas& Letters();

    struct Place {
        const Texture* texture = nullptr;
        Bounds uv;  ///< y down
    };
    /// Pixels with their alpha multiplied in. What is too large gets a texture of its own.
    Place Add(int width, int height, const uint8_t* rgba);
    void Clear();

private:
    explicit TextureAtlas(int sheetSize) : sheetSize(sheetSize) {}
    struct Sheet {
        std::unique_ptr<Texture> texture;
        int x = 0, y = 0, rowHeight = 0;  // where the next one goes
    };
    int sheetSize;
    std::vector<Sheet> sheets;
    std::vector<std::unique_ptr<Texture>> large;
};

}  // namespace engine
