#include "game/collection/Levelable.h"

namespace Zandrel {

ASSET(Levelable);

int Levelable::GetCurrentLevel() const {
    return std::clamp(DataManager::LoadInt(LevelKey(), 1), 1, std::max(1, MaxLevel()));
}

void Levelable::SetCurrentLevel(int level) {
    int previous = GetCurrentLevel();
    level = std::clamp(level, 1, std::max(1, MaxLevel()));
    DataManager::Save(level, LevelKey());
    if (level == previous) return;
    OnLeveledUp.Raise(previous, level);
    OnAfterLevelChanged(previous, level);
}

}  // namespace Zandrel
