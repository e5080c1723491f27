#pragma once

#include "game/foundation/SoundsManager.h"
#include "game/weapons/WeaponDefault.h"

namespace Zandrel {

/// Cries as long as the player aims or it rains.
class BananaCat : public WeaponDefault {
public:
    void ResetAimWithoutShot() override;

protected:
    void OnCreated() override;
    void OnDisposed() override;
    void StartAim() override;
    void StartAutoFire() override;
    void StopAutoFire() override { StopCrying(); }

private:
    void OnBulletRain(bool active);
    void StartCrying();
    void StopCrying();

    Ref<Sound> cryingSound;
    EDITOR_FIELDS(BananaCat, WeaponDefault, cryingSound)

    AudioPlaybackHandle cryingHandle;
    bool isBulletRainActive = false;
};

}  // namespace Zandrel
