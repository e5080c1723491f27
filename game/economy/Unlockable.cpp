#include "game/economy/Unlockable.h"

#include "game/foundation/Languages.h"

namespace Zandrel {

ASSET(Identifiable);
ASSET(Unlockable);

bool Unlockable::IsVisibleForPlayer() const {
    if (IsHiddenUnlockable()) return IsUnlocked();
    return !IsHalfHiddenUnlockable() || IsUnlocked() || Languages::CanCurrentLangSeeHalfHiddenItems();
}

bool Unlockable::IsOnlyAvailableDuringEvent() const {
    return static_cast<bool>(OnlyAvailableDuringEventData());
}

std::string Unlockable::TrackingName() const {
    return Path().substr(Path().find_last_of("/#") + 1);
}

}  // namespace Zandrel
