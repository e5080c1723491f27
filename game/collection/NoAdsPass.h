#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Whether the player owns the pass that takes all advertisements out. The NoAdsBundleManager sells it.
class NoAdsPass {
public:
    static inline PerRun<bool> RemovedAdsActive = false;
    static inline StaticEvent<> OnAdsRemoved;
};

}  // namespace Zandrel
