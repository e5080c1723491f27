#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// A temporary weapon that survives some mistakes.
class IPowerupLives {
public:
    static inline StaticEvent<> onPowerupLifeConsumed;
    virtual ~IPowerupLives() = default;
    virtual int EvolvedPowerupLives() const = 0;  ///< at its start
    /// False if there is none left.
    virtual bool TryConsumePowerupLife() = 0;
};

}  // namespace Zandrel
