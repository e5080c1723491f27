#include "game/round/weapons/guns/MiniBonker.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/BoxManager.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

COMPONENT(BoxRider);
COMPONENT(MiniBonker);
COMPONENT(SlipperSlapper);

void BoxRider::DestroyBox() {
    if (boxToDestroy) boxToDestroy->DelayedHandleProjectileCollision(BoxManager::Instance()->BoxKillDelay());
    Destroy(Ref<Object>(object));
}

Routine MiniBonker::Bonk() {
    co_await TurnTo(object, GameManager::Side() * buildupRotation, buildupDuration);
    co_await TurnTo(object, GameManager::Side() * endRotation, endDuration);
    Sounds()->PlayAudioClip(bonkSound, bonkSoundVolume);
    DestroyBox();
}

void SlipperSlapper::OnStarted() {
    Every(this, slapSoundRepeatRate, slapSoundRepeatRate,
          [this] { Sounds()->PlayAudioClip(ExtensionMethods::GetRandomElement(slapSounds), slapSoundVolume); });
    ExtensionMethods::CallAfterDelay(this, [this] { DestroyBox(); }, destroyBoxAfterSeconds);
}

}  // namespace Zandrel
