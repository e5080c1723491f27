#pragma once

namespace Zandrel {

/// A temporary weapon that survives some mistakes.
class IPowerupLives {
public:
    virtual ~IPowerupLives() = default;
    /// False if there is none left.
    virtual bool TryConsumePowerupLife() = 0;
};

}  // namespace Zandrel
