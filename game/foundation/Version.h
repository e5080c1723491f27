#pragma once

namespace Zandrel {

/// Of this program. Shared links only open in the very same one.
inline constexpr const char* kVersion = "1.0.0";

}  // namespace Zandrel
