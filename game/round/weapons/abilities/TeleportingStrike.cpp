#include "game/round/weapons/abilities/TeleportingStrike.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/BoxManager.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/BoxGameOver.h"

namespace Zandrel {

COMPONENT(TeleportingStrike);
COMPONENT(SlapStrike);
COMPONENT(SwingStrike);

namespace {
constexpr float kLookInterval = 0.5f;
}  // namespace

void TeleportingStrike::OnCreated() { BoxSpawnManager::onBoxDestroyed.Add(this, &TeleportingStrike::OnBoxDestroyed); }

void TeleportingStrike::OnBoxDestroyed(Ref<Box> box) {
    if (box == currentTarget) currentTarget = {};
}

void TeleportingStrike::Begin(Ref<Box> firstTarget) { StrikeOrWait(firstTarget); }

void TeleportingStrike::StrikeOrWait(Ref<Box> target) {
    currentTarget = target;
    if (!target) return (void)WaitForBox();
    OnFrame();
    if (Ref<IStrikeBehaviour> behaviour = object->Find<IStrikeBehaviour>()) {
        behaviour->ExecuteAttack(target, [this] { OnAttackCompleted(); });
    }
}

/// It stays beside the box, wherever that flies meanwhile.
void TeleportingStrike::OnFrame() {
    if (!currentTarget) return;
    object->SetPosition(currentTarget->object->Position() + positionOffset * Vec2{GameManager::Side(), 1});
}

void TeleportingStrike::OnAttackCompleted() {
    Ref<Box> next = NextTarget();
    if (Ref<Box> struck = currentTarget) {  // it may leave the air at once
        if (Ref<BoxGameOver> black = struck.As<BoxGameOver>()) black->SetKillable(true);
        struck->DelayedHandleProjectileCollision(BoxManager::Instance()->BoxKillDelay());
        struck->SetDestroyReason(BoxDestroyReason::Default);
    }
    StrikeOrWait(next);
}

Ref<Box> TeleportingStrike::NextTarget() const {
    for (Ref<Box> box : BoxSpawnManager::Instance()->BoxesInAir()) {
        if (box != currentTarget) return box;
    }
    return {};
}

Routine TeleportingStrike::WaitForBox() {
    Ref<Box> next;
    while (!next) {
        co_await Seconds(kLookInterval);
        next = NextTarget();
    }
    StrikeOrWait(next);
}

// --- how it strikes

void SlapStrike::ExecuteAttack(Ref<Box>, std::function<void()> onComplete) {
    attackRoutine.Stop();
    slaps.Kill();
    slaps = Every(this, slapSoundRepeatRate, slapSoundRepeatRate,
                  [this] { Sounds()->PlayAudioClip(ExtensionMethods::GetRandomElement(slapSounds), slapSoundVolume); });
    auto complete = [this, onComplete] {
        slaps.Kill();
        onComplete();
    };
    attackRoutine = ExtensionMethods::CallAfterDelay(this, complete, destroyDelay);
}

void SwingStrike::ExecuteAttack(Ref<Box>, std::function<void()> onComplete) {
    KillTweens(object);
    float side = GameManager::Side();
    auto strike = [this, onComplete] {
        Sounds()->PlayAudioClip(strikeSound, strikeSoundVolume);
        onComplete();
    };
    TurnTo(object, side * buildupRotation, buildupDuration).Then(For(this, [this, side, strike] {
        TurnTo(object, side * endRotation, endDuration).Then(For(this, strike));
    }));
}

}  // namespace Zandrel
