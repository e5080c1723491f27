#pragma once

#include "game/Zandrel.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

/// Fills {0}, {1} ... of a text, and picks the form that fits a number: "{0} {box;boxes;0}".
struct PluralFormatter {
    using Arguments = std::vector<double>;
    static std::string Format(LocalizedString text, const Arguments& arguments) {
        return Format(text.Value(), text.Key(), arguments);
    }
    /// A text that doesn't fit its arguments gives one that names the text.
    static std::string Format(const std::string& pattern, const std::string& errorIdentifier,
                              const Arguments& arguments);
};

/// The named places of texts.
struct LocalizedStringExtensions {
    static std::string FillAmount(const std::string& text, int amount, bool useFormatWithSeparators);
    static std::string FillPlaceholder1(const std::string& text, const std::string& valueToFill);
};

}  // namespace Zandrel
