#include "engine/TextureAtlas.h"

#include "engine/Renderer.h"

namespace engine {
namespace {

constexpr int kGap = 4;  // so that neighbours don't show when a picture is drawn small

/// Pictures begin at multiples of the gap, so that their smaller versions share no pixel with a neighbour's.
int Behind(int place, int extent) { return (place + extent + 2 * kGap - 1) / kGap * kGap; }

}  // namespace

TextureAtlas& TextureAtlas::Pictures() {
    static TextureAtlas pictures(2048);
    return pictures;
}

TextureAtlas& TextureAtlas::Letters() {
    static TextureAtlas letters(1024);
    return letters;
}

void TextureAtlas::Clear() {
    sheets.clear();
    large.clear();
}

TextureAtlas::Place TextureAtlas::Add(int width, int height, const uint8_t* rgba) {
    if (std::max(width, height) > sheetSize / 2) {
        large.push_back(std::make_unique<Texture>(width, height, rgba));
        return {large.back().get(), {{0, 0}, {1, 1}}};
    }
    if (sheets.empty()) sheets.emplace_back();
    Sheet* sheet = &sheets.back();
    if (sheet->x + width + kGap > sheetSize) {
        sheet->x = 0;
        sheet->y = Behind(sheet->y, sheet->rowHeight);
        sheet->rowHeight = 0;
    }
    if (sheet->y + height + kGap > sheetSize) sheet = &sheets.emplace_back();
    if (!sheet->texture) sheet->texture = std::make_unique<Texture>(sheetSize, sheetSize, nullptr);

    sheet->texture->Update(sheet->x, sheet->y, width, height, rgba);
    float size = static_cast<float>(sheetSize);
    Vec2 corner{static_cast<float>(sheet->x), static_cast<float>(sheet->y)};
    Vec2 extent{static_cast<float>(width), static_cast<float>(height)};
    sheet->x = Behind(sheet->x, width);
    sheet->rowHeight = std::max(sheet->rowHeight, height);
    return {sheet->texture.get(), {corner / size, (corner + extent) / size}};
}

}  // namespace engine
