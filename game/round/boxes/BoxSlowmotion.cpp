#include "game/round/boxes/BoxSlowmotion.h"

namespace Zandrel {

COMPONENT(BoxSlowmotion);

void BoxSlowmotion::OnCreated() {
    rb = object->Find<Body>();
    startMass = rb->Mass();
    startGravityScale = rb->GravityScale();
    startDamping = rb->Damping();
}

void BoxSlowmotion::ChangeSpeed(float factor) {
    rb->SetVelocity(rb->Velocity() * factor);
    rb->SetSpin(rb->Spin() * factor);
}

void BoxSlowmotion::StartSlowmotion(float timeScale) {
    ChangeSpeed(timeScale / slowmotionTimeScale);
    slowmotionTimeScale = timeScale;
    rb->SetGravityScale(0);
    rb->SetMass(startMass / timeScale);
    rb->SetDamping(startDamping * timeScale);
}

void BoxSlowmotion::StopSlowmotion() {
    ChangeSpeed(1 / slowmotionTimeScale);
    slowmotionTimeScale = 1;
    rb->SetGravityScale(startGravityScale);
    rb->SetMass(startMass);
    rb->SetDamping(startDamping);
}

float BoxSlowmotion::TimeScaleOf(Ref<Object> box) {
    Ref<BoxSlowmotion> slow = box->Find<BoxSlowmotion>();
    return slow ? slow->slowmotionTimeScale : 1;
}

Vec2 BoxSlowmotion::Velocity(Ref<Object> box) { return box->Find<Body>()->Velocity() / TimeScaleOf(box); }

void BoxSlowmotion::Push(Ref<Object> box, Vec2 speed) {
    Ref<Body> body = box->Find<Body>();
    body->Push(speed * (body->Mass() * TimeScaleOf(box)));
}

void BoxSlowmotion::SetGravityScale(Ref<Object> box, float scale) {
    if (Ref<BoxSlowmotion> slow = box->Find<BoxSlowmotion>()) {
        slow->startGravityScale = scale;
    } else {
        box->Find<Body>()->SetGravityScale(scale);
    }
}

void BoxSlowmotion::SetDamping(Ref<Object> box, float damping) {
    if (Ref<BoxSlowmotion> slow = box->Find<BoxSlowmotion>()) slow->startDamping = damping;
    box->Find<Body>()->SetDamping(damping * TimeScaleOf(box));
}

float BoxSlowmotion::Delta(Ref<Object> box) { return Clock::Delta() * TimeScaleOf(box); }

void BoxSlowmotion::OnPhysicsStep() {
    if (slowmotionTimeScale == 1) return;
    Vec2 pull = Physics::Gravity() * (startGravityScale * slowmotionTimeScale * slowmotionTimeScale);
    rb->SetVelocity(rb->Velocity() + pull * Clock::kPhysicsStep);
}

}  // namespace Zandrel
