#include "game/round/weapons/abilities/ProtectedAbility.h"

#include "game/round/BoxManager.h"
#include "game/round/ProtectionManager.h"

namespace Zandrel {

COMPONENT(ProtectedAbility);
COMPONENT(PingPongAbility);
COMPONENT(MineFieldAbility);

void ProtectedAbility::OnActivate() { BoxManager::Instance()->GetProtectionManager()->StartInfiniteProtection(); }
void ProtectedAbility::OnDeactivate() {
    if (!BoxManager::Instance()) return;
    if (Ref<ProtectionManager> protection = BoxManager::Instance()->GetProtectionManager())
        protection->StopInfiniteProtection();
}

void PingPongAbility::OnActivate() {
    ProtectedAbility::OnActivate();
    OnToggled.Raise(true);
}
void PingPongAbility::OnDeactivate() {
    ProtectedAbility::OnDeactivate();
    OnToggled.Raise(false);
}

void MineFieldAbility::OnActivate() {
    IsMineFieldActive->Add(this);
    OnToggled.Raise(true);
}
void MineFieldAbility::OnDeactivate() {
    IsMineFieldActive->Remove(this);
    OnToggled.Raise(bool(IsMineFieldActive));
}

}  // namespace Zandrel
