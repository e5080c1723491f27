#pragma once

#include <string>

namespace Zandrel {

/// Which of the nine languages a player gets, and what depends on it.
struct Languages {
    /// For the device's language; English for every other one.
    static std::string ConvertSystemLanguageToLanguage();
    static bool CanCurrentLangSeeHalfHiddenItems();
    static bool CanCurrentLangSeeCourse();
};

}  // namespace Zandrel
