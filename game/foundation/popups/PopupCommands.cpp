// What scripts can do with popups and languages.

#include "engine/Script.h"
#include "game/foundation/popups/DisplayManager.h"

namespace Zandrel {
namespace {

[[maybe_unused]] const bool added = [] {
    Script::AddCommand("open", [](Script::Words& words) {
        Ref<UIPopup> popup = Content::Template("templates/popups/" + words.Next())->Find<UIPopup>();
        if (!popup) throw std::runtime_error("there is no such popup");
        DisplayManager::Instance()->CreatePopup(popup);
    });
    Script::AddCommand("language", [](Script::Words& words) { LocalizationSystem::Init(words.Next()); });
    return true;
}();

}  // namespace
}  // namespace Zandrel
