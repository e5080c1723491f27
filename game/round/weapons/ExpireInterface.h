#pragma once

#include "engine/Sprites.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// A temporary weapon whose time only runs while this says so.
class IWeaponExpireable {
public:
    virtual ~IWeaponExpireable() = default;
    virtual bool CanExpire() const = 0;
};

/// The time that is left of a temporary weapon, as a bar that gets shorter.
class ExpireInterface : public Component {
public:
    void SetDuration(float seconds) { duration = seconds; }
    float Duration() const { return duration; }

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<Sprite> slider;
    bool infiniteDuration = false;
    float duration = 12;
    EDITOR_FIELDS(ExpireInterface, Component, slider, infiniteDuration, duration)

    Ref<IWeaponExpireable> weaponExpireable;
    float elapsedTime = 0, startScaleX = 1;
};

}  // namespace Zandrel
