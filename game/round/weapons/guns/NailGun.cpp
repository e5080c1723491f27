#include "game/round/weapons/WeaponDefault.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

/// A nail slides out of its barrel while the player aims; it is what the next shot takes.
class NailGun : public WeaponDefault {
public:
    void ResetAimWithoutShot() override {
        WeaponDefault::ResetAimWithoutShot();
        HideNail();
    }

protected:
    void OnCreated() override {
        WeaponDefault::OnCreated();
        startPos = nail->LocalPosition();
    }
    void StartAim() override {
        WeaponDefault::StartAim();
        showing = ShowNail();
    }
    void FireShot() override {
        WeaponDefault::FireShot();
        StopNail();
        nail->SetLocalPosition(startPos);
        nail->SetActive(false);
        if (InputHandler()->IsAiming()) showing = ShowNail();
    }

private:
    Routine ShowNail() {
        StopNail();
        nail->SetActive(true);
        Vec2 out = startPos + Vec2{nailXOffset, 0};
        co_await MoveLocalTo(nail, out + Vec2{nailOvershootFactor, 0}, nailTweenDuration * 0.8f).With(Ease::OutQuad);
        co_await Seconds(nailOvershootPauseDelay);
        co_await MoveLocalTo(nail, out, nailTweenDuration * 0.2f).With(Ease::InQuad);
    }
    void HideNail() {
        StopNail();
        MoveLocalTo(nail, startPos, nailTweenDuration).With(Ease::InQuad).Then(For(this, [this] {
            nail->SetActive(false);
        }));
    }
    void StopNail() {
        showing.Stop();
        KillTweens(nail);
    }

    Ref<Object> nail;
    float nailTweenDuration = 0.2f;
    float nailXOffset = 5, nailOvershootFactor = 1;  // where it comes to rest, and how far beyond it goes first
    float nailOvershootPauseDelay = 1;
    EDITOR_FIELDS(NailGun, WeaponDefault, nail, nailTweenDuration, nailXOffset, nailOvershootFactor,
                  nailOvershootPauseDelay)

    Vec2 startPos;
    Routine showing;
};
COMPONENT(NailGun);

}  // namespace Zandrel
