#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Starts what the store needs. Nothing waits for it but the store.
class GamingServicesInitializer : public Component {
public:
    static inline PerRun<bool> Initialized = false;
    static inline StaticEvent<> onInitialized;

protected:
    void OnCreated() override;
    EDITOR_FIELDS(GamingServicesInitializer, Component)
};

}  // namespace Zandrel
