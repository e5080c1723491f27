#pragma once

namespace Zandrel {

/// A temporary weapon that has a stronger form.
class IEvolvable {
public:
    virtual ~IEvolvable() = default;
    virtual void Evolve() = 0;
    virtual void Revert() = 0;
};

}  // namespace Zandrel
