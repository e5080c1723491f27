#include "game/foundation/HeavyObjectLoader.h"

namespace Zandrel {

COMPONENT(HeavyObjectLoader);

Routine HeavyObjectLoader::Load() {
    co_await Seconds(0.01f);
    auto loading = engine::Scenes::LoadAdditive(static_cast<int>(Scenes::HeavyObjects));
    co_await Until([loading] { return loading->done; });
    Loaded = taskFinished = true;
}

}  // namespace Zandrel
