// What scripts can do with popups and languages.

#include "game/foundation/popups/DisplayManager.h"
#include "script/Script.h"

namespace Zandrel {
namespace {

[[maybe_unused]] const bool added = [] {
    script::AddCommand("open", [](script::Words& words) {
        Ref<UIPopup> popup = Content::Template("templates/popups/" + words.Next())->Find<UIPopup>();
        if (!popup) throw std::runtime_error("there is no such popup");
        DisplayManager::Instance()->CreatePopup(popup);
    });
    script::AddCommand("language", [](script::Words& words) { LocalizationSystem::Init(words.Next()); });
    return true;
}();

}  // namespace
}  // namespace Zandrel
