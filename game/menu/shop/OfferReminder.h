#pragma once

#include "game/foundation/online/NotificationManager.h"

namespace Zandrel {

constexpr double kOfferNoticeSeconds = 8 * 3600;

/// Tells the player eight hours before an offer ends; both texts name it.
inline void RemindOfOffer(const std::string& id, DateTime end, const LocalizedString& title,
                          const LocalizedString& text, const std::string& offer) {
    NotificationManager::Instance()->ScheduleOfferNotification(
        end, kOfferNoticeSeconds, id, title.With("$offerName", offer), text.With("$offerName", offer));
}

/// Of an older offer he has been told by then: a second reminder would come when it has gone.
inline bool IsNearlyOver(DateTime end) { return end.SecondsSince(DateTime::Now()) <= kOfferNoticeSeconds; }

}  // namespace Zandrel
