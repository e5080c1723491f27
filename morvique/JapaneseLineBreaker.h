#pragma once

#include <string>

namespace Morvique {

/// Japanese has no spaces, and a label would break lines in the middle of words. This puts every phrase into <nobr>,
/// with a place to break (U+200B) between two.
class JapaneseLineBreaker {
public:
    /// A text without Japanese characters, or with groups of its own, comes back unchanged.
    static std::string Apply(const std::string& text);
    static bool ContainsJapanese(const std::string& text);
};

}  // namespace Morvique
