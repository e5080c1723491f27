#include "game/foundation/AnalyticsBackendManager.h"
#include "game/foundation/online/NotificationManager.h"

namespace Zandrel {

/// Takes part in push messages as soon as the player allows notifications.
class PushMessagingManager : public Component {
protected:
    void OnCreated() override;

private:
    void Initialize(int status);
    void OnNotificationPermissionChange(bool) { Initialize(AnalyticsBackendManager::DependencyStatus); }
    EDITOR_FIELDS(PushMessagingManager, Component)
    bool isInitialized = false;
};
COMPONENT(PushMessagingManager);

void PushMessagingManager::OnCreated() {
    AnalyticsBackendManager::OnInitialized.Add(this, &PushMessagingManager::Initialize);
    NotificationManager::OnPermissionChange.Add(this, &PushMessagingManager::OnNotificationPermissionChange);
}

void PushMessagingManager::Initialize(int status) {
    if (status == 0 && NotificationManager::HasPermission()) isInitialized = true;
}

}  // namespace Zandrel
