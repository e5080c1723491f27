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
    sheets.clear();
    large.clear();
}

TextureAtlas::Sheet TextureAtlas::NewSheet() {
    constexpr int kWhite = Texture::kWhiteSpot;
    return {std::make_unique<Texture>(kWidth, kHeight, true), kWhite + kGap, kGap, kWhite};
}

TextureAtlas::Place TextureAtlas::Add(int width, int height, const uint8_t* rgba) {
    if (width > kWidth / 2 || height > kHeight / 2) {
        large.push_back(std::make_unique<Texture>(width, height));
        large.back()->Update(0, 0, width, height, rgba);
        return {large.back().get(), {{0, 0}, {1, 1}}, false};
    }
    if (sheets.empty()) sheets.push_back(NewSheet());
    Sheet* sheet = &sheets.back();
    if (sheet->x + width >= kWidth) {
        sheet->x = kGap;
        sheet->y += sheet->rowHeight + kGap;
        sheet->rowHeight = 0;
    }
    if (sheet->y + height >= kHeight) sheet = &sheets.emplace_back(NewSheet());

    std::vector<uint8_t> withRim(static_cast<size_t>((width + 2) * (height + 2)) * 4);
    for (int y = 0; y < height; y++)
        std::copy_n(rgba + y * width * 4, width * 4, &withRim[static_cast<size_t>((y + 1) * (width + 2) + 1) * 4]);
    sheet->texture->Update(sheet->x - 1, sheet->y - 1, width + 2, height + 2, withRim.data());
    Vec2 corner{static_cast<float>(sheet->x), static_cast<float>(sheet->y)};
    Vec2 extent{static_cast<float>(width), static_cast<float>(height)};
    sheet->x += width + kGap;
    sheet->rowHeight = std::max(sheet->rowHeight, height);
    return {sheet->texture.get(), {InShares(corner), InShares(corner + extent)}, true};
}

}  // namespace engine
