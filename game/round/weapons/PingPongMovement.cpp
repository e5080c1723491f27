#include "game/round/weapons/PingPongMovement.h"

#include "game/round/MomentSounds.h"

namespace Zandrel {

void PingPongMovement::StartBounce(Vec2 direction) {
    currentAbilityBounces = 0;
    Launch(direction);
}

void PingPongMovement::StopBounce() {
    currentAbilityBounces = 0;
    Launch({});
}

void PingPongMovement::Launch(Vec2 direction) {
    rb2d->SetSpin(0);
    rb2d->SetVelocity({});
    rb2d->Push(direction * abilityForce);
}

bool PingPongMovement::BounceFromWall() {
    if (currentAbilityBounces >= maxAbilityBounces) return false;
    currentAbilityBounces++;
    MomentSounds::Play(*rb2d->object, &MomentSounds::bounces);
    Launch(edgeDetector->Reflect(rb2d->Velocity()).Normalized());
    return true;
}

}  // namespace Zandrel
