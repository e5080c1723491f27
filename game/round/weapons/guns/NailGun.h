#pragma once

#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// A nail slides out of its barrel while the player aims; it is what the next shot takes.
class NailGun : public WeaponDefault {
public:
    void ResetAimWithoutShot() override;

protected:
    void OnCreated() override;
    void StartAim() override;
    void FireShot() override;

private:
    Routine ShowNail();
    void HideNail();
    void StopNail();

    Ref<Object> nail;
    float nailTweenDuration = 0.2f;
    float nailXOffset = 5, nailOvershootFactor = 1;  // where it comes to rest, and how far beyond it goes first
    float nailOvershootPauseDelay = 1;
    EDITOR_FIELDS(NailGun, WeaponDefault, nail, nailTweenDuration, nailXOffset, nailOvershootFactor,
                  nailOvershootPauseDelay)

    Vec2 startPos;
    Routine showing;
};

}  // namespace Zandrel
