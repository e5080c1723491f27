#include "game/round/boxes/BoxGameOver.h"

#include "game/collection/BoxTypes.h"
#include "game/foundation/popups/BackgroundDarkener.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/BoxManager.h"
#include "game/round/CameraShake.h"
#include "game/round/PopupManager.h"
#include "game/round/ProtectionManager.h"
#include "game/round/boxes/BoxExplosionSoundManager.h"
#include "game/round/weapons/PowerupManager.h"

namespace Zandrel {

COMPONENT(BoxGameOver);

namespace {
constexpr float kGoneSeconds = 0.15f, kGoneShake = 0.2f, kDarkSeconds = 1;
}  // namespace

void BoxGameOver::OnCreated() {
    BoxWithParticles::OnCreated();
    OnSpawned();
}
void BoxGameOver::OnSpawned() { Sounds()->PlayAudioClip(spawnSound); }

void BoxGameOver::ResetBox() {
    BoxWithParticles::ResetBox();
    killable = punished = false;
}

void BoxGameOver::HandleProjectileCollision(float boxKillDelay) {
    BoxWithParticles::HandleProjectileCollision(boxKillDelay);
    if (std::exchange(punished, true)) return;  // a ray may hit it again before it is gone
    BoxExplosionSoundManager::Instance()->PlayExplosionSound(Material());
    if (!killable) Punish();
}

void BoxGameOver::Punish() {
    CameraShake::Instance()->TriggerShake();
    Ref<BoxManager> manager = BoxManager::Instance();
    if (!manager->GetProtectionManager()->ProtectionActive()) {
        if (manager->AllowableBlackBoxHits() <= 0 || PowerupManager::IsPowerupActiveDebounced()) {
            BackgroundDarkener::RequestDarken(kDarkSeconds);
            PopupManager::Instance()->CreatePopup(failPopup, object->Position());
            return manager->GameOverBoxHit();
        }
        manager->RemoveAllowableBlackBoxHit();
    }
    PopupManager::Instance()->CreatePopup(shieldPopup, object->Position());
}

void BoxGameOver::ProcessBoxDestruction() {
    if (!BeginDestruction()) return;
    CameraShake::Instance()->TriggerShake(kGoneSeconds, kGoneShake);
    ShowExplosion();
    if (DestroyReason() == BoxDestroyReason::ProjectileCollision) return;  // the hit was heard
    BoxExplosionSoundManager::Instance()->PlayExplosionSound(Material());
}

}  // namespace Zandrel
