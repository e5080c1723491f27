#pragma once

#include <string>

namespace engine {

/// Shows one template by itself, for those who write it.
class Preview {
public:
    /// A template by its path below templates/, such as popups/pause. Things of the world stand in the middle of the
    /// picture, screens fill it.
    static void Show(const std::string& path);
    /// Whether a file of the content was written since the last call. Looks twice a second.
    static bool HasChanged();
};

}  // namespace engine
