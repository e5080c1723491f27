#pragma once

#include "game/collection/balances/LevelManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"

namespace Zandrel {

enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };
ENUM_NAMES(Weekday, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday)

/// The star level. Its boxes fly on some days of the week, in a window that an advertisement opens, or always when the
/// remote configuration says so; never before a certain player level, nor once the track is at its end.
class SpecialLevelManager : public LevelManager<SpecialLevelManager> {
public:
    struct Notification {
        std::string notificationId;
        LocalizedString notificationTitleL, notificationSubtitleL;
        RECORD_FIELDS(Notification, notificationId, notificationTitleL, notificationSubtitleL)
    };

    static inline StaticEvent<bool> OnSpecialXpSpawningActiveChanged;
    /// `update` looks anew first.
    static bool IsSpecialXpSpawningActive(bool update);
    static void UpdateSpecialXpSpawning();
    int MinimumSpawnPlayerLevel() const { return minimumSpawnPlayerLevel; }
    /// Whether the player has reached that level.
    bool IsOpen() const;

    // --- the window
    static bool IsTemporarySpecialXPSpawningActive() { return windowEnd->has_value(); }
    /// Opens it, or extends one that is open.
    static void EnableTemporarySpecialXPSpawning(double seconds);
    /// True once after a window has run out.
    static bool ShouldDisplayTemporarySpecialXpEndedPopup(bool performUpdateAndCheck);

    // --- times in seconds
    double TimeNextSpecialXPActive() const;  ///< 0 today, endless without a date
    double TimeUntilSpecialXPEnds() const;   ///< 0 if none runs

    std::string PreloadableName() const override { return "Zandrel.Managers.SpecialLevelManager"; }

protected:
    void OnCreated() override;
    const DataManagerKeys::Key& SaveKeyLevel() const override { return DataManagerKeys::PLAYER_SPECIAL_LEVEL; }
    const DataManagerKeys::Key& SaveKeyLevelXP() const override { return DataManagerKeys::PLAYER_SPECIAL_LEVEL_XP; }
    const DataManagerKeys::Key& SaveKeyLevelTotalXP() const override {
        return DataManagerKeys::PLAYER_SPECIAL_LEVEL_TOTAL_XP;
    }
    const DataManagerKeys::Key& SaveKeyCrownClaimed() const override { return DataManagerKeys::SPECIAL_CROWN_CLAIMED; }
    DoubleCurrencyManager::Currency DoubleCurrencyType() const override {
        return DoubleCurrencyManager::Currency::SpecialXP;
    }
    Routine InitializeInsideLoadable() override;

private:
    bool ShouldSpawn() const;
    bool IsSpawningDay(DateTime date) const;
    void OnDate() { UpdateSpecialXpSpawning(); }
    void OnPlayerLevelChange(int, int) { UpdateSpecialXpSpawning(); }
    static void SetWindow(std::optional<DateTime> end);
    void OnNotificationPermissionChange(bool hasPermission);
    void OnStarLevelChange(int, int);
    /// Every week, when its days begin and before they end.
    void RescheduleSpecialPathNotifications();
    static void Remind(const Notification& notification, Weekday day, int hour);

    std::vector<Weekday> daysSpawningActive{Weekday::Saturday, Weekday::Sunday};
    int minimumSpawnPlayerLevel = 2;
    Notification startNotification, endNotification;
    EDITOR_FIELDS(SpecialLevelManager, LevelManager<SpecialLevelManager>, daysSpawningActive, minimumSpawnPlayerLevel,
                  startNotification, endNotification)

    static inline PerRun<bool> specialXpSpawningActive = false, specialPathForceActive = false,
                               shouldDisplayTempXpEndedInfo = false;
    static inline PerRun<std::optional<DateTime>> windowEnd;
};

}  // namespace Zandrel
