#pragma once

#include "game/foundation/online/NotificationManager.h"

namespace Zandrel {

/// Tells the player eight hours before an offer ends; both texts name it.
inline void RemindOfOffer(const std::string& id, DateTime end, const LocalizedString& title,
                          const LocalizedString& text, const std::string& offer) {
    constexpr double kNoticeSeconds = 8 * 3600;
    NotificationManager::Instance()->ScheduleOfferNotification(end, kNoticeSeconds, id, title.With("$offerName", offer),
                                                               text.With("$offerName", offer));
}

}  // namespace Zandrel
