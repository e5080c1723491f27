#include "game/foundation/AnalyticsBackendManager.h"
#include "game/foundation/online/NotificationManager.h"
#include "services/Backend.h"

namespace Zandrel {

/// Lets the operator's messages reach whoever allows notifications, also if he does so only later.
class PushMessagingManager : public Component {
protected:
    void OnCreated() override {
        AnalyticsBackendManager::OnInitialized.Add(this, &PushMessagingManager::Initialize);
        NotificationManager::OnPermissionChange.Add(this, &PushMessagingManager::OnNotificationPermissionChange);
    }

private:
    void Initialize(int status) {
        if (isInitialized || status != 0 || !NotificationManager::HasPermission()) return;
        services::Backend::RegisterForMessages();
        isInitialized = true;
    }
    void OnNotificationPermissionChange(bool) { Initialize(AnalyticsBackendManager::DependencyStatus); }

    EDITOR_FIELDS(PushMessagingManager, Component)
    bool isInitialized = false;
};
COMPONENT(PushMessagingManager);

}  // namespace Zandrel
