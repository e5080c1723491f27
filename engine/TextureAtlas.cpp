#include "engine/TextureAtlas.h"

namespace engine {
namespace {

constexpr int kGap = 2;  // so that neighbours don't show at the edges, and a rim of one pixel can be drawn, too

}  // namespace

// No power of two: its rows would fall on each other in the cache.
TextureAtlas& TextureAtlas::Letters() {
    static TextureAtlas letters(1000, 250);
    return letters;
}
TextureAtlas& TextureAtlas::Pictures() {
    static TextureAtlas pictures(1600, 500);
    return pictures;
}

void TextureAtlas::Clear() {
    next.reset();
    textures.clear();
    rows.clear();
    sheet = nullptr;
}

void TextureAtlas::BeginSheet() {
    if (!next) MakeNext();
    textures.push_back(std::move(next));
    sheet = textures.back().get();
    end = Texture::kWhiteSpot + kGap;
}

void TextureAtlas::MakeNext() { next = std::make_unique<Texture>(sheetWidth, sheetHeight, true); }

void TextureAtlas::Prepare() {
    if (!next && end > sheetHeight * 3 / 4) MakeNext();
}

const Texture& TextureAtlas::Sheet() {
    if (!sheet) BeginSheet();
    return *sheet;
}

/// The lowest that is high enough, unless it is far too high and there is room for another one.
TextureAtlas::Row& TextureAtlas::RowFor(int width, int height) {
    constexpr int kStep = 8;  // the heights of rows, so that letters share them
    int wanted = (height + kStep - 1) / kStep * kStep;
    Row* best = nullptr;
    for (Row& row : rows) {
        bool hasRoom = row.height >= height && row.x + width < sheetWidth;
        if (hasRoom && (!best || row.height < best->height)) best = &row;
    }
    bool isFull = !sheet || end + wanted >= sheetHeight;
    if (best && (isFull || best->height <= wanted + wanted / 4)) return *best;
    if (isFull) BeginSheet();
    rows.push_back({sheet, kGap, end, wanted});
    end += wanted + kGap;
    return rows.back();
}

TextureAtlas::Place TextureAtlas::Add(int width, int height, const uint8_t* bgra) {
    bool isLarge = width > sheetWidth / 2 || height > sheetHeight / 2;
    bool isSolid = isLarge;
    for (int i = 3; i < width * height * 4 && isSolid; i += 4) isSolid = bgra[i] == 255;
    if (isSolid) {
        textures.push_back(std::make_unique<Texture>(width, height));
        textures.back()->Update(0, 0, width, height, bgra);
        textures.back()->isSolid = true;
        return {textures.back().get(), {{0, 0}, {1, 1}}, false};
    }
    int fullWidth = width + 2, fullHeight = height + 2;
    std::vector<uint8_t> withRim(static_cast<size_t>(fullWidth * fullHeight) * 4);
    for (int y = 0; y < height; y++)
        std::copy_n(bgra + y * width * 4, width * 4, &withRim[static_cast<size_t>((y + 1) * fullWidth + 1) * 4]);
    if (isLarge) {
        textures.push_back(std::make_unique<Texture>(fullWidth, fullHeight));
        textures.back()->Update(0, 0, fullWidth, fullHeight, withRim.data());
        return {textures.back().get(), {textures.back()->At(1, 1), textures.back()->At(width + 1, height + 1)}, true};
    }
    Row& row = RowFor(width, height);
    row.texture->Update(row.x - 1, row.y - 1, fullWidth, fullHeight, withRim.data());
    int x = std::exchange(row.x, row.x + width + kGap);
    return {row.texture, {row.texture->At(x, row.y), row.texture->At(x + width, row.y + height)}, true};
}

}  // namespace engine
