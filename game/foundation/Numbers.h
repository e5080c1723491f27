#pragma once

#include <string>

namespace Zandrel {

/// With the player's decimal sign, behind it at least so many digits, and further ones if they say something. Whole
/// numbers are written by ExtensionMethods::FormatWithSeparators.
std::string FormatDecimal(float number, int least = 1, int most = 1);

}  // namespace Zandrel
