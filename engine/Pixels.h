#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

/// A picture as the build has made it, with its alpha multiplied in.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> bgra;
};

/// By its path without the ending, such as "box/gold"; without a pixel (and reported) if there is none.
Pixels ReadPixels(const std::string& path);
/// Half as large each way. What lies beyond an odd edge counts as transparent.
Pixels Halved(const Pixels& whole);
void LayOver(Pixels& below, const Pixels& above, int x, int y);

}  // namespace engine
