#include "game/startup/NetworkManager.h"

#include "game/foundation/AudioManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/DisplayManager.h"
#include "game/foundation/GenericPopups.h"
#include "game/foundation/SoundsManager.h"
#include "game/foundation/TimeScaleManager.h"
#include "game/startup/AnalyticsManager.h"
#include "game/startup/GameInitializer.h"
#include "game/startup/HeavyObjectLoader.h"
#include "game/startup/Preloader.h"
#include "game/widgets/Buttons.h"
#include "services/Http.h"
#include "services/Settings.h"

namespace Zandrel {

COMPONENT(NetworkManager);
COMPONENT(ConnectionErrorPopup);

void NetworkManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Preloader::AddLoadable(this);
}

// --- checks

void NetworkManager::CheckConnection(bool multipleEndpointPing, Callback<bool> connected) {
    if (preventConnectionCheck) return connected(true);
    if (!services::Http::IsReachable()) return connected(false);
    std::vector<std::string> addresses = services::Settings::List("connectivityAddresses");
    if (!multipleEndpointPing) addresses.resize(1);
    auto remaining = std::make_shared<size_t>(addresses.size());  // 0 once it is decided
    for (const std::string& address : addresses) {
        services::Http::Get(address, connectionCheckTimeout, Always([address, remaining, connected](const services::Http::Answer& answer) {
            bool success = answer.error.empty() && answer.status == 204;
            CLogger::Log("[NetworkManager]: Ping '" + address + "' -> success=" + (success ? "True" : "False") +
                         ", code=" + std::to_string(answer.status) + ", error='" + (answer.error.empty() ? "none" : answer.error) + "'");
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
        if (popup) popup->Close();
        TimeScaleManager::ContinueApp();
        LogCheck(isConnected ? "connection_check_success" : "connection_check_failed");
        connected(isConnected);
    }));
}

void NetworkManager::ForceConnectionWithLoadingPopup(bool multipleEndpointPing, Callback<> connectedCallback) {
    CheckConnectionWithLoadingPopup(multipleEndpointPing, For(this, [this, connectedCallback](bool isConnected) {
        isConnected ? connectedCallback() : AskForConnection("", connectedCallback);
    }));
}

void NetworkManager::AskForConnection(const std::string& prefix, Callback<> connected) {
    Ref<ConnectionErrorPopup> popup = DisplayManager::Instance()->CreatePopup(connectionErrorPopup).As<ConnectionErrorPopup>();
    popup->OnConnectionSuccess.Add(Always([prefix, connected] {
        LogCheck(prefix + "connection_check_delayed_success");
        connected();
        OnUserReconnected.Raise();
    }));
}

// --- at the start

Routine NetworkManager::CheckInitialConnection() {
    const std::string prefix = "initial_";
    co_await Until([] { return HeavyObjectLoader::Loaded.Get(); });
    auto finish = For(this, [this] { taskFinished = true; });
    if (DataManager::LoadBool(DataManagerKeys::REMOVE_ADS_BUNDLE)) {
        taskFinished = true;
        co_return;
    }
    CheckConnection(false, For(this, [this, prefix, finish](bool isConnected) {
        LogCheck(prefix + (isConnected ? "connection_check_success" : "connection_check_failed"));
        isConnected ? Callback<>(finish)() : AskForConnection(prefix, finish);
    }));
}

/// At the start the statistics aren't there yet: it waits for them.
void NetworkManager::LogCheck(const std::string& event) {
    auto log = [event] {
        AnalyticsManager::LogCustomEvent(event, {{"user_type_info", GameInitializer::AppStartCount == 1 ? "first_app_start" : "not_first_app_start"}});
    };
    AnalyticsManager::IsInitialized ? log() : AnalyticsManager::OnInitialized.Add(Always(log));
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
