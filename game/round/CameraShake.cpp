#include "game/round/CameraShake.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(CameraShake);

void CameraShake::OnCreated() { Singleton::OnCreated(); }

void CameraShake::TriggerShake(float duration, float magnitude) {
    shakeDuration = duration;
    shakeMagnitude = magnitude;
    if (infiniteShake)
        ExtensionMethods::CallAfterDelay(this, [this] { shakeMagnitude = infiniteShakeMagnitude; }, duration);
}

void CameraShake::StartInfiniteShake(float magnitude) {
    shakeMagnitude = infiniteShakeMagnitude = magnitude;
    infiniteShake = true;
}

void CameraShake::StopShake() {
    shakeDuration = 0;
    infiniteShake = false;
}

void CameraShake::OnLateFrame() {
    if (!GameManager::IsPlaying()) return;
    if (!infiniteShake && shakeDuration <= 0) return object->SetLocalPosition(initialPosition);
    object->SetLocalPosition(initialPosition + Random::InUnitCircle() * shakeMagnitude);
    shakeDuration = std::max(0.0f, shakeDuration - Clock::Delta() * dampingSpeed);
}

}  // namespace Zandrel
