#include <cstdio>

#include "game/foundation/Preloader.h"
#include "script/Script.h"

namespace Zandrel {
namespace {

void PrintStarting(script::Words&) {
    for (Ref<IPreloadable> task : Preloader::Preloadables()) std::puts(task->PreloadableName().c_str());
}

/// What an exception in its work would do.
void BreakOff(script::Words& words) {
    std::string name = words.Next();
    for (Ref<IPreloadable> task : Preloader::Preloadables()) {
        if (task->PreloadableName() == name) return Routine::StopAllOf(dynamic_cast<Component&>(*task));
    }
    throw std::runtime_error("no such task is under way");
}

[[maybe_unused]] const bool added = [] {
    script::AddCommand("print starting", PrintStarting);
    script::AddCommand("break-off", BreakOff);
    return true;
}();

}  // namespace
}  // namespace Zandrel
