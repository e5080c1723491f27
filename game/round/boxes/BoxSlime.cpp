#include "game/round/boxes/BoxSlime.h"

#include "game/collection/BoxTypes.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/GravityManager.h"
#include "game/round/Playground.h"
#include "game/round/boxes/BoxSlowmotion.h"

namespace Zandrel {

COMPONENT(BoxSlime);

namespace {
constexpr float kSplitVolume = 0.48f, kSplitDelay = 0.15f;
constexpr float kChildDamping = 5, kLaterDamping = 1, kDampedSeconds = 0.6f;
}  // namespace

// --- slime

void BoxSlime::ResetBox() {
    Box::ResetBox();
    canStilSplit = true;
    dampedSeconds = 0;
}

void BoxSlime::OnFrame() {
    Box::OnFrame();
    if (dampedSeconds <= 0) return;
    dampedSeconds -= BoxSlowmotion::Delta(object);
    if (dampedSeconds <= 0) BoxSlowmotion::SetDamping(object, kLaterDamping);
}

/// The little ones sink so slowly that nobody waits for them below the picture.
bool BoxSlime::HasFallenOut() const {
    return Box::HasFallenOut() || (!canStilSplit && GetVelocity().y < 0 && !IsSeen());
}

void BoxSlime::HandleProjectileCollision(float boxKillDelay) {
    Box::HandleProjectileCollision(boxKillDelay);
    if (!std::exchange(canStilSplit, false)) return;
    Sounds()->PlayAudioClip(splitSound, kSplitVolume);
    int count = GameManager::IsInSandbox() ? Playground::MiniSlimeCount.Get() : Random::Int(splitBoxCount);
    // The air may be empty until the children come.
    BoxSpawnManager::Instance()->PreventNextWave = true;
    ExtensionMethods::CallAfterDelay(
        GameManager::Instance().Get(),
        [parent = Ref<BoxSlime>(this), origin = object->Position(), count] {
            for (int i = 1; i <= count && parent; i++) SpawnMiniSlimeBox(*parent, origin, count, i);
            BoxSpawnManager::Instance()->PreventNextWave = false;
            BoxSpawnManager::Instance()->ContinueIfNothingFlies();
        },
        kSplitDelay);
}

void BoxSlime::SpawnMiniSlimeBox(const BoxSlime& parent, Vec2 origin, int spawnAmount, int splitNumber) {
    Vec2 direction{spawnAmount == 1 ? 0 : splitNumber == 1 ? -0.5f : 0.5f, 1};
    direction = direction.Normalized();
    Vec2 velocity = direction * Vec2{Random::Float(parent.childBoxXVelocity), Random::Float(parent.childBoxYVelocity)};
    Ref<BoxSlime> child = BoxSpawnManager::Instance()
                              ->SpawnBox(parent.Type(), origin, velocity, parent.splitBoxScaleFactor)
                              .As<BoxSlime>();
    if (!child) return;
    child->SetArmorMode(BoxArmorMode::PreventArmor);
    child->canStilSplit = false;
    child->dampedSeconds = kDampedSeconds;
    BoxSlowmotion::SetDamping(child->object, kChildDamping);
    float gravity = GravityManagerBase::Instance()->Gravity();
    BoxSlowmotion::SetGravityScale(child->object, std::abs(0.8f / gravity + 0.005f * gravity));
}

}  // namespace Zandrel
