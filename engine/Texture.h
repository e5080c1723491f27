#pragma once

#include <cstdint>

#include "engine/Math.h"

namespace engine {

/// Pixels that the graphics processor can draw from; premultiplied with their alpha.
class Texture {
public:
    /// What isn't written holds anything. With a white spot in its corner it serves plain areas, too, in the same call.
    Texture(int width, int height, bool withWhiteSpot = false);
    static constexpr int kWhiteSpot = 5;  ///< pixels, either way
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    void Update(int x, int y, int width, int height, const uint8_t* bgra);
    unsigned Id() const { return id; }
    /// The point so many pixels from its corner, in shares of its size.
    Vec2 At(int x, int y) const {
        return {static_cast<float>(x) / static_cast<float>(width), static_cast<float>(y) / static_cast<float>(height)};
    }
    Vec2 WhiteSpot() const { return white; }  ///< where it is white, or 0, 0
    bool isSolid = false;                     ///< no pixel lets through what lies below

    /// How often any of them has got new pixels.
    static int Updates() { return updates; }

private:
    int width, height;
    unsigned id = 0;
    Vec2 white;
    static inline int updates = 0;
};

}  // namespace engine
