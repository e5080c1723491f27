#include "game/round/boxes/BoxSpawner.h"

#include "engine/Body.h"
#include "engine/Physics.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {

COMPONENT(BoxSpawner);

void BoxSpawner::OnStarted() { boxSpawnManager = object->FindInParents<BoxSpawnManager>(); }

void BoxSpawner::SetWave(int count, MinMaxFloat range) {
    iterationsLeft = count;
    delayRange = range;
}

void BoxSpawner::ClearActiveBox(Ref<Box> box) {
    if (activeBox == box) activeBox = {};
}

bool BoxSpawner::CanThrowBox() const {
    return GameManager::GameRunning && boxSpawnManager->SpawningActive() && iterationsLeft > 0 && !willThrowBox &&
           !activeBox;
}

void BoxSpawner::OnFrame() {
    if (!CanThrowBox()) return;
    // The spawners of a wave get ready in the same frame, one after the other: the first throws at once.
    ThrowBoxAfter(boxSpawnManager->WillAnySpawnerThrow() ? Random::Float(delayRange) : 0);
}

void BoxSpawner::ThrowBoxAfter(float delay) {
    willThrowBox = true;
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            if (GameManager::GameRunning) {
                ThrowBox();
            } else {
                willThrowBox = false;  // planned again once the round goes on
            }
        },
        delay);
}

void BoxSpawner::ThrowBox(Ref<Box> box) {
    BoxArmorMode armorMode = BoxArmorMode::Random;
    if (!box) std::tie(box, armorMode) = boxSpawnManager->GetRandomBox();
    if (!box) {
        CLogger::LogWarning("[BoxSpawner]: No box to throw.", object);
        CountThrow();
        boxSpawnManager->ContinueIfNothingFlies();
        return;
    }
    onBeforeBoxThrown.Raise(box);
    Ref<Box> thrown = boxSpawnManager->GetBoxFromPool(box);
    activeBox = thrown;
    Launch(thrown);
    Sounds()->PlayAudioClip(sound);
    boxSpawnManager->BoxSpawned(thrown);
    thrown->SetArmorMode(armorMode);
    thrown->ApplyArmorCheck();
    thrown->OnSpawned();
    CountThrow();
}

/// Gives the box the speed at which it rises as high as its target is far.
void BoxSpawner::Launch(Ref<Box> box) {
    Vec2 start = object->Position();
    box->object->SetPosition(start);
    box->object->SetAngle(0);
    Vec2 way = Vec2{boxTargetPosX, Random::Float(boxSpawnManager->TargetPosY())} - start;
    float gravity = Physics::Gravity().y;
    float torque = Random::Float(boxSpawnManager->BoxTorgue());
    if (gravity >= 0 || way.Length() <= 0) return CLogger::LogError("A box can't be thrown upwards there");
    Ref<Body> body = box->PhysicsBody();
    float speed = std::sqrt(way.Length() * -2 * gravity);
    body->Push(way.Normalized() * speed * body->Mass());
    body->Turn(torque);
}

void BoxSpawner::CountThrow() {
    willThrowBox = false;
    if (iterationsLeft-- == 1) onReady.Raise();
}

}  // namespace Zandrel
