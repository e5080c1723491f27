#include "game/round/CameraShake.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/guns/SkeletonGun.h"

namespace Zandrel {

namespace {
constexpr float kAnimationSpeed = 1.6f;
constexpr float kShakeSeconds = 0.16f, kShakeMagnitude = 0.24f;
}  // namespace

/// Its shot shakes the whole picture while its ability runs.
class Tank : public SkeletonGun {
protected:
    void OnStarted() override {
        SkeletonGun::OnStarted();
        SkeletonAnimation()->speed = SkeletonAnimationShadow()->speed = kAnimationSpeed;
    }
    void FireShot() override {
        SkeletonGun::FireShot();
        Play(0, "Attack");
        Queue(0, "Idle", true);
    }
    void TriggerShotEffects() override {
        SkeletonGun::TriggerShotEffects();
        if (AbilityHandler() && AbilityHandler()->AbilityActive()) {
            CameraShake::Instance()->TriggerShake(kShakeSeconds, kShakeMagnitude);
        }
    }

private:
    EDITOR_FIELDS(Tank, SkeletonGun)
};
COMPONENT(Tank);

}  // namespace Zandrel
