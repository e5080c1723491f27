#include "game/round/boxes/BoxBurn.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

COMPONENT(BoxBurn);

void BoxBurn::StartBurn() {
    if (burnRoutine.IsRunning()) return;
    activeBurnEffect = ParticleManager::Instance()->InstantiateParticleEffect(burnEffect, Ref<Object>(object));
    burnRoutine = ExtensionMethods::CallAfterDelay(this, [this] { DestroyBox(); }, burnDuration);
}

void BoxBurn::DestroyBox() {
    Ref<Box> box = object->Find<Box>();
    box->SetDestroyReason(BoxDestroyReason::ProjectileCollision);
    BoxSpawnManager::Instance()->RemoveBox(box);
}

void BoxBurn::ResetBurn() {
    burnRoutine.Stop();
    if (activeBurnEffect) ParticleManager::Instance()->ReleaseParticleEffect(activeBurnEffect);
    activeBurnEffect = {};
}

}  // namespace Zandrel
