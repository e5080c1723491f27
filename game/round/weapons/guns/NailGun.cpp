#include "game/round/weapons/guns/NailGun.h"

#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(NailGun);

void NailGun::OnCreated() {
    WeaponDefault::OnCreated();
    startPos = nail->LocalPosition();
}

void NailGun::StartAim() {
    WeaponDefault::StartAim();
    showing = ShowNail();
}

void NailGun::ResetAimWithoutShot() {
    WeaponDefault::ResetAimWithoutShot();
    HideNail();
}

void NailGun::FireShot() {
    WeaponDefault::FireShot();
    StopNail();
    nail->SetLocalPosition(startPos);
    nail->SetActive(false);
    if (InputHandler()->IsAiming()) showing = ShowNail();
}

void NailGun::StopNail() {
    showing.Stop();
    KillTweens(nail);
}

Routine NailGun::ShowNail() {
    StopNail();
    nail->SetActive(true);
    Vec2 out = startPos + Vec2{nailXOffset, 0};
    co_await MoveLocalTo(nail, out + Vec2{nailOvershootFactor, 0}, nailTweenDuration * 0.8f).With(Ease::OutQuad);
    co_await Seconds(nailOvershootPauseDelay);
    co_await MoveLocalTo(nail, out, nailTweenDuration * 0.2f).With(Ease::InQuad);
}

void NailGun::HideNail() {
    StopNail();
    MoveLocalTo(nail, startPos, nailTweenDuration).With(Ease::InQuad).Then(For(this, [this] {
        nail->SetActive(false);
    }));
}

}  // namespace Zandrel
