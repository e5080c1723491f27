#include "game/round/weapons/ExpireInterface.h"

#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(ExpireInterface);

void ExpireInterface::OnStarted() {
    weaponExpireable = object->FindInParents<IWeaponExpireable>();
    startScaleX = slider->object->Scale().x;
}

void ExpireInterface::OnFrame() {
    if (infiniteDuration || !weaponExpireable || !weaponExpireable->CanExpire()) return;
    elapsedTime += Clock::Delta();
    float share = Clamp01(elapsedTime / duration);
    slider->object->SetScale({(1 - share) * startScaleX, slider->object->Scale().y});
    if (share >= 1) GameManager::Instance()->CheckGameOver(GameManager::GameOverReason::Ammunition);
}

}  // namespace Zandrel
