#include "game/foundation/online/GamingServicesInitializer.h"

#include "game/foundation/CLogger.h"
#include "services/Purchases.h"

namespace Zandrel {

COMPONENT(GamingServicesInitializer);

void GamingServicesInitializer::OnCreated() {
    services::Purchases::Prepare(Always([](const std::string& error) {
        if (!error.empty()) return CLogger::LogError("InitializationFailed with: " + error);
        CLogger::LogSuccess("InitializationSucceeded");
        Initialized = true;
        onInitialized.Raise();
    }));
}

}  // namespace Zandrel
