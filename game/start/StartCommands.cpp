#include <cstdio>

#include "engine/Script.h"
#include "game/foundation/Preloader.h"

namespace Zandrel {
namespace {

void PrintStarting(Script::Words&) {
    for (Ref<IPreloadable> task : Preloader::Preloadables()) std::puts(task->PreloadableName().c_str());
}

/// What an exception in its work would do.
void BreakOff(Script::Words& words) {
    std::string name = words.Next();
    for (Ref<IPreloadable> task : Preloader::Preloadables()) {
        if (task->PreloadableName() == name) return Routine::StopAllOf(dynamic_cast<Component&>(*task));
    }
    throw std::runtime_error("no such task is under way");
}

[[maybe_unused]] const bool added = [] {
    Script::AddCommand("print starting", PrintStarting);
    Script::AddCommand("break-off", BreakOff);
    return true;
}();

}  // namespace
}  // namespace Zandrel
