#include "game/round/weapons/HeldSound.h"
#include "game/round/weapons/WeaponDefault.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/abilities/ThrowingAbilities.h"

namespace Zandrel {

namespace {
constexpr float kCryingVolume = 0.3f;
}  // namespace

/// Cries as long as it aims or it rains; not to be heard in a pause.
class BananaCat : public WeaponDefault {
protected:
    void OnCreated() override {
        WeaponDefault::OnCreated();
        BulletRainAbility::OnBulletRainActivated.Add(For(this, [this](Ref<Weapon>) { isBulletRainActive = true; }));
        BulletRainAbility::OnBulletRainDeactivated.Add(For(this, [this](Ref<Weapon>) { isBulletRainActive = false; }));
    }
    void OnFrame() override {
        bool cries = isBulletRainActive || AutoFireEnabled() || InputHandler()->IsAiming();
        GetAnimator()->SetBool("aiming", cries);
        if (cries != crying.IsRunning()) cries ? crying.Start(cryingSound, kCryingVolume) : crying.Stop();
        crying.FollowPause();
    }

private:
    Ref<Sound> cryingSound;
    EDITOR_FIELDS(BananaCat, WeaponDefault, cryingSound)

    HeldSound crying;
    bool isBulletRainActive = false;  // of any weapon
};
COMPONENT(BananaCat);

}  // namespace Zandrel
