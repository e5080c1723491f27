#include "game/collection/RemoteConfigManager.h"

#include <charconv>

#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/foundation/AnalyticsBackendManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "services/Backend.h"

namespace Zandrel {

COMPONENT(RemoteConfigManager);

using services::Backend;

namespace {

/// What came from afar as a number; empty if nothing did, or something else.
template <class T>
std::optional<T> NumberFromAfar(const std::string& key) {
    std::optional<std::string> text = Backend::Setting(key);
    T value{};
    if (!text) return {};
    auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), value);
    if (error == std::errc() && end == text->data() + text->size()) return value;
    CLogger::Log("Failed to fetch remote config value for: " + key);
    return {};
}

}  // namespace

void RemoteConfigManager::OnCreated() { Preloader::AddLoadable(this); }

Routine RemoteConfigManager::InitializeRemoteConfigAsync() {
    constexpr int kFetchTimeoutMilliseconds = 3000;
    co_await Until([] { return AnalyticsBackendManager::IsInitialized.Get(); });
    if (AnalyticsBackendManager::IsAvailable()) {
        auto fetched = std::make_shared<bool>(false);
        Backend::FetchSettings(kFetchTimeoutMilliseconds, Always([fetched](bool) { *fetched = true; }));
        co_await UntilOr([fetched] { return *fetched; }, 2 * kFetchTimeoutMilliseconds / 1000.0f);
        co_await UpdateWeaponAdAmounts();
        IsInitialized = true;
        onInitialized.Raise();
    }
    IsSettled = true;
}

Routine RemoteConfigManager::UpdateWeaponAdAmounts() {
    constexpr int kSkinsPerFrame = 6;
    static const std::vector<std::string> kAlways{"be2313cc-6c80-4f31-863d-dbfbd93f2068",
                                                  "30650537-56df-4142-8f8d-9582763609e9"};
    int asked = 0;
    for (Ref<WeaponCustomization> skin : Database::GetAllWeaponCustomizations()) {
        std::string id = skin->Id();
        if (skin->AdsToWatch() <= 0 && std::find(kAlways.begin(), kAlways.end(), id) == kAlways.end()) continue;
        std::replace(id.begin(), id.end(), '-', '_');
        if (std::optional<int64_t> ads = NumberFromAfar<int64_t>("ads_" + id)) {
            skin->SetAdsToWatch(static_cast<int>(std::clamp<int64_t>(*ads, 0, std::numeric_limits<int>::max())));
        } else if (Backend::Setting("ads_" + id)) {
            CLogger::LogWarning("Failed to fetch remote config 'adsToWatchValue' value for: " + skin->Name());
        }
        if (++asked % kSkinsPerFrame == 0) co_await NextFrame();
    }
}

bool RemoteConfigManager::GetRemoteConfigBool(const std::string& key, bool fallback) {
    std::optional<std::string> text = IsInitialized ? Backend::Setting(key) : std::nullopt;
    if (!text) return fallback;
    if (*text == "true" || *text == "1") return true;
    if (*text == "false" || *text == "0") return false;
    CLogger::Log("Failed to fetch remote config value for: " + key);
    return fallback;
}
int64_t RemoteConfigManager::GetRemoteConfigLong(const std::string& key, int64_t fallback) {
    return IsInitialized ? NumberFromAfar<int64_t>(key).value_or(fallback) : fallback;
}
double RemoteConfigManager::GetRemoteConfigDouble(const std::string& key, double fallback) {
    return IsInitialized ? NumberFromAfar<double>(key).value_or(fallback) : fallback;
}
int RemoteConfigManager::GetCount(const std::string& key, int fallback) {
    return static_cast<int>(
        std::clamp<int64_t>(GetRemoteConfigLong(key, fallback), 0, std::numeric_limits<int>::max()));
}

}  // namespace Zandrel
