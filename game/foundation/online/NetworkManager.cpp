#include "game/foundation/online/NetworkManager.h"

#include "game/foundation/Analytics.h"
#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/HeavyObjectLoader.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/online/TimeScaleManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"
#include "services/Http.h"
#include "services/Settings.h"

namespace Zandrel {

COMPONENT(NetworkManager);
COMPONENT(ConnectionErrorPopup);

namespace {
Ref<ConnectionErrorPopup> OpenErrorPopup(Ref<UIPopup> template_) {
    return DisplayManager::Instance()->CreatePopup(template_).As<ConnectionErrorPopup>();
}
}  // namespace

void NetworkManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Preloader::AddLoadable(this);
}

// --- checks

void NetworkManager::CheckConnection(bool multipleEndpointPing, Callback<bool> connected) {
    if (preventConnectionCheck) return connected(true);
    if (!services::Http::IsReachable()) return connected(false);
    std::vector<std::string> addresses = services::Settings::Get().connectivityAddresses;
    if (!multipleEndpointPing) addresses.resize(1);
    auto remaining = std::make_shared<size_t>(addresses.size());  // 0 once it is decided
    for (const std::string& address : addresses) {
        services::Http::Get(address, connectionCheckTimeout,
                            Always([address, remaining, connected](const services::Http::Answer& answer) {
                                bool success = answer.error.empty() && answer.status == 204;
                                CLogger::Log("[NetworkManager]: Ping '" + address + "' -> success=" +
                                             (success ? "True" : "False") + ", code=" + std::to_string(answer.status) +
                                             ", error='" + (answer.error.empty() ? "none" : answer.error) + "'");
                                if (*remaining == 0) return;
                                *remaining = success ? 0 : *remaining - 1;
                                if (*remaining == 0) connected(success);
                            }));
    }
}

void NetworkManager::CheckConnectionWithLoadingPopup(bool multipleEndpointPing, Callback<bool> connected) {
    TimeScaleManager::FreezeApp();
    Ref<LoadingPopup> popup = DisplayManager::Instance()->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading);
    popup->UpdateText({});
    CheckConnection(multipleEndpointPing, Always([popup, connected](bool isConnected) {
                        TimeScaleManager::ContinueApp();
                        LogCheck(isConnected ? "connection_check_success" : "connection_check_failed");
                        if (LoadingPopup::Finish(popup)) connected(isConnected);
                    }));
}

void NetworkManager::ForceConnectionWithLoadingPopup(bool multipleEndpointPing, Callback<> connectedCallback) {
    CheckConnectionWithLoadingPopup(
        multipleEndpointPing, For(this, [this, connectedCallback](bool isConnected) {
            if (isConnected) return connectedCallback();
            OpenErrorPopup(connectionErrorPopup)->OnConnectionSuccess.Add(Always([connectedCallback] {
                LogCheck("connection_check_delayed_success");
                connectedCallback();
                OnUserReconnected.Raise();
            }));
        }));
}

// --- at the start

Routine NetworkManager::CheckInitialConnection() {
    co_await Until([] { return HeavyObjectLoader::Loaded.Get(); });
    if (DataManager::LoadBool(DataManagerKeys::REMOVE_ADS_BUNDLE)) {
        taskFinished = true;
        co_return;
    }
    auto answer = std::make_shared<std::optional<bool>>();
    CheckConnection(false, Always([answer](bool isConnected) { *answer = isConnected; }));
    co_await Until([answer] { return answer->has_value(); });
    LogCheck(**answer ? "initial_connection_check_success" : "initial_connection_check_failed");
    if (!**answer) co_await WaitForConnectionAtStart();
    taskFinished = true;
    if (!**answer) OnUserReconnected.Raise();
}

Routine NetworkManager::WaitForConnectionAtStart() {
    auto isBack = std::make_shared<bool>(false);
    while (!*isBack) {  // should the popup vanish, it comes again
        Ref<ConnectionErrorPopup> popup = OpenErrorPopup(connectionErrorPopupAtStart);
        popup->OnConnectionSuccess.Add(Always([isBack] { *isBack = true; }));
        co_await Until([isBack, popup] { return *isBack || !popup; });
    }
    LogCheck("initial_connection_check_delayed_success");
}

/// At the start the statistics aren't there yet: it waits for them.
void NetworkManager::LogCheck(const std::string& event) {
    auto log = [event] {
        Analytics::LogCustomEvent(
            event, {{"user_type_info", AppState::AppStartCount == 1 ? "first_app_start" : "not_first_app_start"}});
    };
    Analytics::IsInitialized ? log() : Analytics::OnInitialized.Add(Always(log));
}

// --- the popup

void ConnectionErrorPopup::OnCreated() {
    UIPopup::OnCreated();
    Sounds()->PlayAudioClip(errorSound);
}

void ConnectionErrorPopup::ShowTrying(bool on) {
    on ? retryButton->DisableButton() : retryButton->EnableButton();
    buttonLoadingSpinner->SetActive(on);
    buttonLabel->SetActive(!on);
}

void ConnectionErrorPopup::TryReconnect() {
    if (std::exchange(tryingToConnect, true)) return;
    ShowThatItTries();
    NetworkManager::Instance()->CheckConnection(true, For(this, [this](bool isConnected) {
                                                    tryingToConnect = false;
                                                    if (!isConnected) return;
                                                    Close();
                                                    OnConnectionSuccess.Raise();
                                                }));
}

/// Some seconds in any case, so that nobody asks all the time.
Routine ConnectionErrorPopup::ShowThatItTries() {
    ShowTrying(true);
    co_await RealSeconds(static_cast<float>(NetworkManager::connectionCheckTimeout));
    co_await Until([this] { return !tryingToConnect; });
    ShowTrying(false);
}

}  // namespace Zandrel
