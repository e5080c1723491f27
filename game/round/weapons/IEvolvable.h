#pragma once

namespace Zandrel {

/// A temporary weapon that has a stronger form.
class IEvolvable {
public:
    virtual ~IEvolvable() = default;
    virtual void Evolve() { hasEvolved = true; }
    virtual void Revert() { hasEvolved = false; }
    bool HasEvolved() const { return hasEvolved; }

private:
    bool hasEvolved = false;
};

}  // namespace Zandrel
