#include "engine/Pixels.h"

#include <zstd.h>

#include <fstream>

#include "engine/Content.h"
#include "engine/Log.h"

namespace engine {

Pixels ReadPixels(const std::string& picture) {
    std::string path = Content::MadeFolder() + "/pictures/" + picture + ".pixels";
    std::ifstream file(path, std::ios::binary);
    Pixels pixels;
    if (!(file >> pixels.width >> pixels.height) || file.get() != '\n') {
        Log::Error("no picture " + path);
        return {};
    }
    std::string packed(std::istreambuf_iterator<char>(file), {});
    pixels.bgra.resize(static_cast<size_t>(pixels.width * pixels.height) * 4);
    ZSTD_decompress(pixels.bgra.data(), pixels.bgra.size(), packed.data(), packed.size());
    return pixels;
}

Pixels Halved(const Pixels& whole) {
    Pixels half{(whole.width + 1) / 2, (whole.height + 1) / 2, {}};
    half.bgra.resize(static_cast<size_t>(half.width * half.height) * 4);
    for (int y = 0; y < whole.height; y++) {
        for (int x = 0; x < whole.width; x++) {
            uint8_t* to = &half.bgra[static_cast<size_t>(y / 2 * half.width + x / 2) * 4];
            const uint8_t* from = &whole.bgra[static_cast<size_t>(y * whole.width + x) * 4];
            for (int i = 0; i < 4; i++) to[i] = static_cast<uint8_t>(to[i] + from[i] / 4);
        }
    }
    return half;
}

void LayOver(Pixels& below, const Pixels& above, int x, int y) {
    for (int row = 0; row < above.height; row++) {
        const uint8_t* from = &above.bgra[static_cast<size_t>(row * above.width) * 4];
        uint8_t* to = &below.bgra[static_cast<size_t>((row + y) * below.width + x) * 4];
        for (int i = 0; i < above.width; i++, from += 4, to += 4) {
            int rest = 255 - from[3];
            for (int c = 0; c < 4; c++) to[c] = static_cast<uint8_t>(from[c] + to[c] * rest / 255);
        }
    }
}

}  // namespace engine
