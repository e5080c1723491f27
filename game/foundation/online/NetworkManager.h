#pragma once

#include "game/foundation/IPreloadable.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/foundation/widgets/ButtonDisabable.h"

namespace Zandrel {

/// Knows whether the internet can be reached: an address answers with nothing, and with status 204.
class NetworkManager : public SingletonDDOL<NetworkManager>, public IPreloadable {
public:
    static constexpr int connectionCheckTimeout = 7;  // seconds
    static inline StaticEvent<> OnUserReconnected;    ///< a check succeeded after one that had failed
    /// Asks one address, or all at once; the first that answers decides.
    void CheckConnection(bool multipleEndpointPing, Callback<bool> connected);
    /// The same while the game stands still behind a popup.
    void CheckConnectionWithLoadingPopup(bool multipleEndpointPing, Callback<bool> connected);
    /// And without a connection the player is asked to mend that first.
    void ForceConnectionWithLoadingPopup(bool multipleEndpointPing, Callback<> connectedCallback);

    Routine InvokeLoadable() override { return CheckInitialConnection(); }
    bool HasTaskFinished() const override { return taskFinished; }
    void OnTaskFailed() override { taskFinished = true; }
    std::string PreloadableName() const override { return "Zandrel.Managers.NetworkManager"; }

protected:
    void OnCreated() override;

private:
    Routine CheckInitialConnection();
    Routine WaitForConnectionAtStart();
    static void LogCheck(const std::string& event);

    Ref<UIPopup> connectionErrorPopup;
    Ref<UIPopup> connectionErrorPopupAtStart;  // nobody can close it: nothing else leads on
    bool preventConnectionCheck = false;
    EDITOR_FIELDS(NetworkManager, SingletonDDOL<NetworkManager>, connectionErrorPopup, connectionErrorPopupAtStart,
                  preventConnectionCheck)
    bool taskFinished = false;
};

/// No connection: a button asks again.
class ConnectionErrorPopup : public UIPopup {
public:
    Event<> OnConnectionSuccess;
    bool ShowAdditionalOverlays() const override { return false; }
    void TryReconnect();

protected:
    void OnCreated() override;

private:
    Routine ShowThatItTries();
    void ShowTrying(bool on);

    Ref<ButtonDisabable> retryButton;
    Ref<Object> buttonLoadingSpinner, buttonLabel;
    Ref<Sound> errorSound;
    EDITOR_FIELDS(ConnectionErrorPopup, UIPopup, retryButton, buttonLoadingSpinner, buttonLabel, errorSound)
    OPERATIONS(TryReconnect)
    bool tryingToConnect = false;
};

}  // namespace Zandrel
