#include "engine/TextureAtlas.h"

#include "engine/Renderer.h"

namespace engine {
namespace {

constexpr int kWidth = 2000, kHeight = 1000;  // no power of two: its rows would fall on each other in the cache
constexpr int kGap = 2;  // so that neighbours don't show at the edges, and a rim of one pixel can be drawn, too

Vec2 InShares(Vec2 pixel) { return {pixel.x / kWidth, pixel.y / kHeight}; }

}  // namespace

TextureAtlas& TextureAtlas::All() {
    static TextureAtlas all;
    return all;
}

void TextureAtlas::Clear() {
    textures.clear();
    rows.clear();
    sheet = nullptr;
}

void TextureAtlas::BeginSheet() {
    textures.push_back(std::make_unique<Texture>(kWidth, kHeight, true));
    sheet = textures.back().get();
    end = Texture::kWhiteSpot + kGap;
}

void TextureAtlas::MakeRoom() {
    if (sheet && end > kHeight / 4) BeginSheet();
}

/// The lowest that is high enough, unless it is far too high and there is room for another one.
TextureAtlas::Row& TextureAtlas::RowFor(int width, int height) {
    constexpr int kStep = 8;  // the heights of rows, so that letters share them
    int wanted = (height + kStep - 1) / kStep * kStep;
    Row* best = nullptr;
    for (Row& row : rows) {
        bool hasRoom = row.height >= height && row.x + width < kWidth;
        if (hasRoom && (!best || row.height < best->height)) best = &row;
    }
    bool isFull = !sheet || end + wanted >= kHeight;
    if (best && (isFull || best->height <= wanted + wanted / 4)) return *best;
    if (isFull) BeginSheet();
    rows.push_back({sheet, kGap, end, wanted});
    end += wanted + kGap;
    return rows.back();
}

TextureAtlas::Place TextureAtlas::Add(int width, int height, const uint8_t* bgra) {
    if (width > kWidth / 2 || height > kHeight / 2) {
        textures.push_back(std::make_unique<Texture>(width, height));
        textures.back()->Update(0, 0, width, height, bgra);
        return {textures.back().get(), {{0, 0}, {1, 1}}, false};
    }
    Row& row = RowFor(width, height);
    std::vector<uint8_t> withRim(static_cast<size_t>((width + 2) * (height + 2)) * 4);
    for (int y = 0; y < height; y++)
        std::copy_n(bgra + y * width * 4, width * 4, &withRim[static_cast<size_t>((y + 1) * (width + 2) + 1) * 4]);
    row.texture->Update(row.x - 1, row.y - 1, width + 2, height + 2, withRim.data());
    Vec2 corner{static_cast<float>(row.x), static_cast<float>(row.y)};
    Vec2 extent{static_cast<float>(width), static_cast<float>(height)};
    row.x += width + kGap;
    return {row.texture, {InShares(corner), InShares(corner + extent)}, true};
}

}  // namespace engine
