#pragma once

#include <string>
#include <vector>

#include "engine/Json.h"

namespace engine {

/// The data files of the content folder, each parsed once.
class ContentFiles {
public:
    /// A file ("catalogue/tiers") or an entry of one ("catalogue/tiers#common"), as it is written; null if there is
    /// none.
    static const Value* Find(const std::string& path);
    /// Reads a file and all that it extends, so that nobody has to wait for them later. For other threads; false if it
    /// can't be read.
    static bool ReadAhead(const std::string& file);
    /// Whether there is such a file, without reading it.
    static bool Exists(const std::string& file);
    /// The names of all files below a folder, in their order.
    static std::vector<std::string> Below(const std::string& folder);
    static void Clear();
};

}  // namespace engine
