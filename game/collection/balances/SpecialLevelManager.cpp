#include "game/collection/balances/SpecialLevelManager.h"

#include <limits>

#include "game/collection/RemoteConfigManager.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/online/NotificationManager.h"

namespace Zandrel {

COMPONENT(SpecialLevelManager);

namespace {
constexpr float kLookEvery = 10;  // seconds
constexpr int kDaysOfWeek = 7;
using Keys = DataManagerKeys;
}  // namespace

void SpecialLevelManager::OnCreated() {
    LevelManager::OnCreated();
    if (!IsInstance()) return;
    ValidatedDateProvider::onValidated.Add(this, &SpecialLevelManager::OnDate);
    PlayerLevelManager::OnLevelChange.Add(this, &SpecialLevelManager::OnPlayerLevelChange);
    OnLevelChange.Add(this, &SpecialLevelManager::OnStarLevelChange);
}

Routine SpecialLevelManager::InitializeInsideLoadable() {
    DateTime stored = DataManager::LoadDateTime(Keys::TEMPORARY_SPECIAL_XP_SPAWNING_UNTIL, DateTime());
    if (stored > DateTime()) windowEnd = stored;
    co_await Until([] { return RemoteConfigManager::IsSettled.Get(); });
    specialPathForceActive = RemoteConfigManager::GetRemoteConfigBool("special_path_force_active", false);
    if (NotificationManager::HasPermission()) {
        RescheduleSpecialPathNotifications();
    } else {
        NotificationManager::OnPermissionChange.Add(this, &SpecialLevelManager::OnNotificationPermissionChange);
    }
    Every(this, 0, kLookEvery, [] { UpdateSpecialXpSpawning(); });
}

// --- its reminders

void SpecialLevelManager::OnNotificationPermissionChange(bool hasPermission) {
    if (hasPermission) RescheduleSpecialPathNotifications();
}

/// The last star ends them.
void SpecialLevelManager::OnStarLevelChange(int, int) {
    if (MaxLevelReached()) RescheduleSpecialPathNotifications();
}

/// At a good hour by the player's clock, but while the boxes fly: the days of the trusted date begin later far in the
/// east, and end earlier far in the west.
void SpecialLevelManager::RescheduleSpecialPathNotifications() {
    constexpr int kStartHour = 11, kEndHour = 16, kLastHour = 22;
    DateTime now = DateTime::Now();
    int ahead = static_cast<int>(std::lround(DateTime(now.Ticks()).SecondsSince(now.ToUtc()) / 3600));
    NotificationManager::Instance()->CancelNotifications(
        {startNotification.notificationId, endNotification.notificationId});
    if (daysSpawningActive.empty() || MaxLevelReached()) return;
    auto fromMonday = [](Weekday day) { return (static_cast<int>(day) + kDaysOfWeek - 1) % kDaysOfWeek; };
    auto [first, last] = std::ranges::minmax_element(daysSpawningActive, {}, fromMonday);
    Remind(startNotification, *first, std::max(kStartHour, ahead));
    Remind(endNotification, *last, std::min(kEndHour, kLastHour + ahead));
}

void SpecialLevelManager::Remind(const Notification& notification, Weekday day, int hour) {
    NotificationManager::Instance()->ScheduleNotification(
        notification.notificationId, notification.notificationTitleL.Value(),
        notification.notificationSubtitleL.Value(), 0, services::Notifications::Weekly{static_cast<int>(day), hour});
}

// --- whether its boxes fly

bool SpecialLevelManager::IsSpecialXpSpawningActive(bool update) {
    if (update) UpdateSpecialXpSpawning();
    return specialXpSpawningActive;
}

bool SpecialLevelManager::IsOpen() const {
    return PlayerLevelManager::Instance()->CurrentLevel() >= minimumSpawnPlayerLevel;
}

bool SpecialLevelManager::IsSpawningDay(DateTime date) const {
    Weekday day = static_cast<Weekday>(date.DayOfWeek());
    return std::find(daysSpawningActive.begin(), daysSpawningActive.end(), day) != daysSpawningActive.end();
}

bool SpecialLevelManager::ShouldSpawn() const {
    if (!IsOpen() || MaxLevelReached()) return false;
    if (specialPathForceActive) return true;
    std::optional<DateTime> date = ValidatedDateProvider::DateOrFallbackDate();
    return date && (IsSpawningDay(*date) || (windowEnd.Get() && *date < **windowEnd));
}

void SpecialLevelManager::UpdateSpecialXpSpawning() {
    Ref<SpecialLevelManager> manager = Instance();
    if (!manager || !PlayerLevelManager::Instance()) return;
    bool active = manager->ShouldSpawn();
    if (std::exchange(specialXpSpawningActive.Get(), active) != active) OnSpecialXpSpawningActiveChanged.Raise(active);
    if (active || !windowEnd.Get() || !ValidatedDateProvider::DateOrFallbackDate() ||
        !PlayerLevelManager::IsInitialized)
        return;
    SetWindow({});
    shouldDisplayTempXpEndedInfo = !manager->MaxLevelReached();
}

// --- the window

void SpecialLevelManager::SetWindow(std::optional<DateTime> end) {
    windowEnd = end;
    DataManager::Save(end.value_or(DateTime()), Keys::TEMPORARY_SPECIAL_XP_SPAWNING_UNTIL);
}

void SpecialLevelManager::EnableTemporarySpecialXPSpawning(double seconds) {
    std::optional<DateTime> date = ValidatedDateProvider::DateOrFallbackDate();  // it may just be fetched anew
    if (!date) return;                                                           // nobody could say when it ends
    bool open = windowEnd.Get() && *date <= **windowEnd;
    SetWindow((open ? **windowEnd : *date).AddSeconds(seconds));
    UpdateSpecialXpSpawning();
}

bool SpecialLevelManager::ShouldDisplayTemporarySpecialXpEndedPopup(bool performUpdateAndCheck) {
    if (performUpdateAndCheck) UpdateSpecialXpSpawning();
    return std::exchange(shouldDisplayTempXpEndedInfo.Get(), false);
}

// --- times

double SpecialLevelManager::TimeNextSpecialXPActive() const {
    std::optional<DateTime> date = ValidatedDateProvider::DateOrFallbackDate();
    for (int days = 0; date && days < kDaysOfWeek; days++) {
        DateTime day = date->Date().AddDays(days);
        if (IsSpawningDay(day)) return std::max(0.0, day.SecondsSince(*date));
    }
    return std::numeric_limits<double>::infinity();
}

double SpecialLevelManager::TimeUntilSpecialXPEnds() const {
    std::optional<DateTime> date = ValidatedDateProvider::DateOrFallbackDate();
    if (!date) return 0;
    if (windowEnd.Get() && *date < **windowEnd) return (*windowEnd)->SecondsSince(*date);
    if (!IsSpawningDay(*date)) return 0;
    int days = 1;
    while (days < kDaysOfWeek && IsSpawningDay(date->Date().AddDays(days))) days++;
    return date->Date().AddDays(days).SecondsSince(*date);
}

}  // namespace Zandrel
