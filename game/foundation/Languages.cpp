#include "game/foundation/Languages.h"

#include <cstdlib>

#include "engine/App.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {
namespace {
bool CurrentIsOneOf(std::initializer_list<const char*> languages) {
    const std::string& current = Morvique::LocalizationSystem::CurrentLanguage();
    return std::any_of(languages.begin(), languages.end(), [&](const char* each) { return current == each; });
}
}  // namespace

std::string Languages::ConvertSystemLanguageToLanguage() {
    std::string device = engine::App::GetOptions().language;
    for (const char* name : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* known = device.empty() ? std::getenv(name) : nullptr;
        if (known) device = known;
    }
    device = device.substr(0, device.find_first_of("_.@:-"));  // of "pt_BR.UTF-8" or "de:en"
    Morvique::CSVLoader::Dictionary languages = Morvique::CSVLoader::LoadDictionary("localization");
    auto known = languages.find(device);
    return known == languages.end() ? "en" : known->first;
}

bool Languages::CanCurrentLangSeeHalfHiddenItems() { return CurrentIsOneOf({"en", "de", "es", "pt", "fr", "hi"}); }
bool Languages::CanCurrentLangSeeCourse() { return CurrentIsOneOf({"en", "de", "es", "pt", "fr"}); }

}  // namespace Zandrel
