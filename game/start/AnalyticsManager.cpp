#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/AnalyticsBackendManager.h"
#include "game/menu/ads/PrivacyConsent.h"
#include "game/round/GameDurationTimer.h"
#include "game/round/GameManager.h"
#include "game/round/IngameStatsManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/Statistics.h"
#include "game/round/weapons/WeaponLoadManager.h"
#include "game/round/weapons/WeaponManager.h"
#include "game/start/GameInitializer.h"

namespace Zandrel {

/// Settles when analytics events may go out, and tells by itself how rounds went, and which levels are reached.
class AnalyticsManager : public Component, public Analytics {
public:
    /// Which summary a round belongs to, by the number of rounds so far.
    static std::string GetGameEndEventSuffix(int gamesPlayed);

protected:
    void OnCreated() override;

private:
    struct WeaponLoadFailure {
        std::string weapon, reason;
        bool willRetry;
    };
    void Initialize(int status);
    void TryEnableCollection();
    void LogWeaponLoadFailedEvent(const std::string& weapon, const std::string& reason, bool willRetry);
    static void Send(const WeaponLoadFailure& failure);
    void OnGameEnd();
    void LogPlayerLevelUpEvent();
    void LogSpecialLevelUpEvent();
    void LogMultiplierLevel(int level);

    bool blockAnalytics = false;
    EDITOR_FIELDS(AnalyticsManager, Component, blockAnalytics)
    bool isCollectionEnabled = false;
    std::vector<WeaponLoadFailure> pendingWeaponLoadFailures;
};
COMPONENT(AnalyticsManager);

namespace {
constexpr size_t kMaxPendingWeaponLoadFailures = 10;
constexpr float kShortestRound = 10;  // seconds
}  // namespace

void AnalyticsManager::OnCreated() {
    isBlocked = blockAnalytics;
    AnalyticsBackendManager::OnInitialized.Add(this, &AnalyticsManager::Initialize);
    PrivacyConsent::OnConsentInfoUpdated.Add(this, &AnalyticsManager::TryEnableCollection);
    WeaponLoadManager::WeaponLoadAttemptFailed.Add(this, &AnalyticsManager::LogWeaponLoadFailedEvent);
    GameManager::onGameEnd.Add(this, &AnalyticsManager::OnGameEnd);
    PlayerLevelManager::OnLevelUp.Add(this, &AnalyticsManager::LogPlayerLevelUpEvent);
    SpecialLevelManager::OnLevelUp.Add(this, &AnalyticsManager::LogSpecialLevelUpEvent);
    MultiplierLevelManager::onMultiplierLevelIncreased.Add(this, &AnalyticsManager::LogMultiplierLevel);
}

// --- when events may go out

void AnalyticsManager::Initialize(int status) {
    if (status != 0) return;
    IsInitialized = true;
    TryEnableCollection();
    OnInitialized.Raise();
}

/// Or ends it: the player may change his mind at any time.
void AnalyticsManager::TryEnableCollection() {
    bool allowed = !isBlocked && IsInitialized && PrivacyConsent::CanRequestAds();
    if (std::exchange(isCollectionEnabled, allowed) == allowed) return;
    services::Backend::SetCollection(allowed);
    if (!allowed) return;
    for (const WeaponLoadFailure& failure : std::exchange(pendingWeaponLoadFailures, {})) Send(failure);
}

void AnalyticsManager::LogWeaponLoadFailedEvent(const std::string& weapon, const std::string& reason, bool willRetry) {
    if (isBlocked) return;
    if (isCollectionEnabled) return Send({weapon, reason, willRetry});
    if (pendingWeaponLoadFailures.size() < kMaxPendingWeaponLoadFailures)
        pendingWeaponLoadFailures.push_back({weapon, reason, willRetry});
}

void AnalyticsManager::Send(const WeaponLoadFailure& failure) {
    LogCustomEvent("weapon_load_failed", {{"weapon", LimitParameterValue(failure.weapon)},
                                          {"status", failure.willRetry ? "retry" : "final"},
                                          {"error", LimitParameterValue(failure.reason)}});
}

// --- rounds and levels

std::string AnalyticsManager::GetGameEndEventSuffix(int gamesPlayed) {
    constexpr int kSteps[] = {500, 400, 300, 200, 100, 50, 40, 30, 20, 15, 10};
    for (int step : kSteps) {
        if (gamesPlayed >= step) return std::to_string(step);
    }
    return std::to_string(std::max(1, gamesPlayed));
}

void AnalyticsManager::OnGameEnd() {
    if (GameManager::GameFaulty || GameManager::ActiveGamemode != Gamemode::Classic) return;
    if (!GameDurationTimer::Instance() || GameDurationTimer::Instance()->CurrentTime() < kShortestRound) return;
    Ref<IngameStatsManager> stats = IngameStatsManager::Instance();
    Ref<WeaponManager> weapons = WeaponManager::Instance();
    Ref<WeaponCustomization> own = weapons->DefaultWeaponCustomization();
    float multiplier =
        own ? own->GetWeaponData()->GetWeaponLevelable()->GetCurrentLevelData().stats.CurrencyMultiplier() : 1;
    if (multiplier <= 0) multiplier = 1;
    int gold = GoldManager::Instance()->ValueIngame();
    float xp = stats->TotalCollectedXP;
    auto summary = [&](AnalyticsParameter coins, AnalyticsParameter collectedXp) {
        return std::vector<AnalyticsParameter>{
            {"score", ScoreManager::GetIngameScore()},
            std::move(coins),
            {"game_over_reason", std::string(NameOf(GameManager::gameOverReason.Get()))},
            {"game_duration_seconds", static_cast<int>(GameDurationTimer::Instance()->CurrentTime())},
            {"spawner_wave_count", BoxSpawnManager::Instance()->WaveCount()},
            std::move(collectedXp),
            {"collected_special_xp", static_cast<double>(stats->TotalCollectedSpecialXP)},
            {"boxes_destroyed", stats->TotalDestroyedBoxes},
            {"gold_boxes_destroyed", stats->TotalDestroyedGoldBoxes},
            {"specialxp_boxes_destroyed", stats->TotalDestroyedSpecialXPBoxes},
            {"collected_powerups", stats->TotalCollectedPowerups}};
    };
    LogCustomEvent("game_end", summary({"coins", RoundHalfToEven(static_cast<float>(gold) / multiplier)},
                                       {"collected_xp", RoundHalfToEven(xp / multiplier)}));
    std::vector<AnalyticsParameter> whole = summary({"coins", gold}, {"collected_xp", static_cast<double>(xp)});
    whole.push_back({"total_playtime_seconds", static_cast<double>(Statistics::TotalPlayTime())});
    whole.push_back({"player_level", PlayerLevelManager::Instance()->CurrentLevel()});
    LogCustomEvent("game_end_" + GetGameEndEventSuffix(Statistics::TotalClassicGamesPlayed()), whole);
    Ref<WeaponCustomization> active = weapons->ActiveWeaponCustomization();
    if (active && active->GetWeaponData()->IsAbilityUnlocked()) {
        LogCustomEvent("ability_usage", {{"status", std::to_string(stats->AbilityActivated)}});
    }
}

void AnalyticsManager::LogPlayerLevelUpEvent() {
    static const DateTime kFirstInstall = DateTime::Of(2024, 4, 13, 12);
    if (GameInitializer::AppInstallDate.Get() < kFirstInstall) return;
    LogCustomEvent("level_" + std::to_string(PlayerLevelManager::Instance()->CurrentLevel()) + "_reached_new",
                   {{"games_played", Statistics::TotalClassicGamesPlayed()},
                    {"total_playtime_seconds", static_cast<double>(Statistics::TotalPlayTime())}});
}

void AnalyticsManager::LogSpecialLevelUpEvent() {
    LogEvent("special_level_" + std::to_string(SpecialLevelManager::Instance()->CurrentLevel()) + "_reached");
}

void AnalyticsManager::LogMultiplierLevel(int level) {
    if (*GameInitializer::AppInstallDate < DateTime::Of(2025, 5, 1)) return;
    LogCustomEvent("multiplier_level_" + std::to_string(level) + "_reached",
                   {{"player_level", PlayerLevelManager::Instance()->CurrentLevel()},
                    {"games_played", Statistics::TotalClassicGamesPlayed()},
                    {"total_playtime_seconds", static_cast<double>(Statistics::TotalPlayTime())}});
}

}  // namespace Zandrel
