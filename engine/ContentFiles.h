#pragma once

#include <string>
#include <vector>

#include "engine/Json.h"

namespace engine {

/// The data files of the content folder, each parsed once. Any thread may ask.
class ContentFiles {
public:
    /// A file ("catalogue/tiers") or an entry of one ("catalogue/tiers#common"), as it is written; null if there is
    /// none.
    static const Value* Find(const std::string& path);
    /// Whether there is such a file, without reading it.
    static bool Exists(const std::string& file);
    /// The names of all files below a folder, in their order.
    static std::vector<std::string> Below(const std::string& folder);
    static void Clear();
};

}  // namespace engine
