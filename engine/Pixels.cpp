#include "engine/Pixels.h"

#include <png.h>

#include "engine/Content.h"
#include "engine/Log.h"

namespace engine {

Pixels ReadPng(const std::string& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    Pixels pixels;
    std::string path = Content::MadeFolder() + "/pictures/" + file + ".png";
    if (!png_image_begin_read_from_file(&image, path.c_str())) {
        Log::Error("no picture " + path);
        return pixels;
    }
    image.format = PNG_FORMAT_RGBA;
    pixels.width = static_cast<int>(image.width);
    pixels.height = static_cast<int>(image.height);
    pixels.rgba.resize(PNG_IMAGE_SIZE(image));
    png_image_finish_read(&image, nullptr, pixels.rgba.data(), 0, nullptr);
    return pixels;
}

Pixels Halved(const Pixels& whole) {
    Pixels half{(whole.width + 1) / 2, (whole.height + 1) / 2, {}};
    half.rgba.resize(static_cast<size_t>(half.width * half.height) * 4);
    for (int y = 0; y < whole.height; y++) {
        for (int x = 0; x < whole.width; x++) {
            uint8_t* to = &half.rgba[static_cast<size_t>(y / 2 * half.width + x / 2) * 4];
            const uint8_t* from = &whole.rgba[static_cast<size_t>(y * whole.width + x) * 4];
            for (int i = 0; i < 4; i++) to[i] = static_cast<uint8_t>(to[i] + from[i] / 4);
        }
    }
    return half;
}

void LayOver(Pixels& below, const Pixels& above, int x, int y) {
    for (int row = 0; row < above.height; row++) {
        const uint8_t* from = &above.rgba[static_cast<size_t>(row * above.width) * 4];
        uint8_t* to = &below.rgba[static_cast<size_t>((row + y) * below.width + x) * 4];
        for (int i = 0; i < above.width; i++, from += 4, to += 4) {
            int rest = 255 - from[3];
            for (int c = 0; c < 4; c++) to[c] = static_cast<uint8_t>(from[c] + to[c] * rest / 255);
        }
    }
}

}  // namespace engine
