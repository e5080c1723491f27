#pragma once

#include <string>

namespace engine {

/// Shows one template by itself, for those who write it, and everything anew when a file of the content changes. Its
/// path is that below templates/, such as popups/pause. Things of the world stand in the middle of the picture, screens
/// fill it.
void ShowAlone(const std::string& path);

}  // namespace engine
