#include "game/foundation/online/KeepUpToDate.h"

#include "game/foundation/online/ValidatedDateProvider.h"
#include "services/Cloud.h"

namespace Zandrel {

COMPONENT(Changes);

void Changes::OnLateFrame() {
    constexpr double kLooksEvery = 1;
    std::pair now{services::LocalStore().Changes(), ValidatedDateProvider::HasDate()};
    if (std::exchange(seen, now) == now && Clock::RealNow() < nextLook) return;
    nextLook = Clock::RealNow() + kLooksEvery;
    onLookAgain.Raise();
}

}  // namespace Zandrel
