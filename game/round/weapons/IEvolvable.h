#pragma once

#include <utility>

namespace Zandrel {

/// A temporary weapon that has a stronger form.
class IEvolvable {
public:
    virtual ~IEvolvable() = default;
    void Evolve() { Become(true); }
    void Revert() { Become(false); }
    bool HasEvolved() const { return hasEvolved; }

protected:
    /// It has just taken or lost its stronger form.
    virtual void OnFormChanged() {}

private:
    void Become(bool stronger) {
        if (std::exchange(hasEvolved, stronger) != stronger) OnFormChanged();
    }
    bool hasEvolved = false;
};

}  // namespace Zandrel
