#pragma once

#include "game/round/Wanted.h"
#include "game/round/weapons/WeaponAbility.h"

namespace Zandrel {

/// Missed boxes cost nothing while it runs.
class ProtectedAbility : public WeaponAbility {
protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(ProtectedAbility, WeaponAbility)
};

/// A weapon that is its own shot bounces between the edges of the picture.
class PingPongAbility : public ProtectedAbility {
public:
    Event<bool> OnToggled;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(PingPongAbility, ProtectedAbility)
};

/// Whatever the weapon has left behind in the picture becomes a mine.
class MineFieldAbility : public WeaponAbility {
public:
    static inline StaticEvent<bool> OnToggled;
    static inline PerRun<Wanted<>> IsMineFieldActive;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(MineFieldAbility, WeaponAbility)
};

}  // namespace Zandrel
