#include "game/collection/Unlockable.h"

#include "game/foundation/Languages.h"

namespace Zandrel {

ASSET(Identifiable);
ASSET(Unlockable);

bool Unlockable::IsVisibleForPlayer() const {
    if (IsHiddenUnlockable()) return IsUnlocked();
    return !IsHalfHiddenUnlockable() || IsUnlocked() || Languages::CanCurrentLangSeeHalfHiddenItems();
}

bool Unlockable::IsOnlyAvailableDuringEvent() const { return static_cast<bool>(OnlyAvailableDuringEventData()); }

}  // namespace Zandrel
