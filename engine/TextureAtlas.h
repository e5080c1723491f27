#pragma once

#include <memory>
#include <vector>

#include "engine/Math.h"

namespace engine {

class Texture;

/// Lays small pictures and letters side by side on large textures, in rows of about their height: what lies on one goes
/// out in few calls.
class TextureAtlas {
public:
    /// Letters have sheets of their own: beside pictures a text would change between them at every other letter.
    static TextureAtlas& Letters();
    static TextureAtlas& Pictures();

    struct Place {
        const Texture* texture = nullptr;
        Bounds uv;            ///< y down
        bool hasRim = false;  ///< an empty pixel on every side
    };
    /// Pixels with their alpha multiplied in. What is too large gets a texture of its own, if it is solid without a
    /// rim.
    Place Add(int width, int height, const uint8_t* bgra);
    /// Makes the next sheet once the last one is nearly full: for a frame that needs nothing new.
    void Prepare();
    /// The last one. It serves plain areas, too.
    const Texture& Sheet();
    void Clear();

private:
    TextureAtlas(int sheetWidth, int sheetHeight) : sheetWidth(sheetWidth), sheetHeight(sheetHeight) {}
    struct Row {
        Texture* texture;
        int x, y, height;  // x is where the next one goes
    };
    Row& RowFor(int width, int height);
    void BeginSheet();
    void MakeNext();

    int sheetWidth, sheetHeight;
    std::vector<std::unique_ptr<Texture>> textures;
    std::vector<Row> rows;
    Texture* sheet = nullptr;  // where new rows begin
    std::unique_ptr<Texture> next;
    int end = 0;  // of the rows on it
};

}  // namespace engine
