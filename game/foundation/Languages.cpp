#include "game/foundation/Languages.h"

#include "engine/App.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {
namespace {
bool CurrentIsOneOf(std::initializer_list<const char*> languages) {
    const std::string& current = Morvique::LocalizationSystem::CurrentLanguage();
    return std::any_of(languages.begin(), languages.end(), [&](const char* each) { return current == each; });
}
}  // namespace

bool Languages::CanCurrentLangSeeHalfHiddenItems() {
    return CurrentIsOneOf({"en", "de", "es", "pt", "fr", "hi"});
}
bool Languages::CanCurrentLangSeeCourse() {
    return CurrentIsOneOf({"en", "de", "es", "pt", "fr"});
}

}  // namespace Zandrel
