#include "game/weapons/Flame.h"

namespace Zandrel {

COMPONENT(Flame);

void Flame::StartFlame() {
    flamePS->Play();
    shadow->Play();
}

void Flame::StopFlame() {
    flamePS->StopEmitting();
    shadow->StopEmitting();
}

void Flame::OnLateFrame() {
    shadow->object->SetPosition(object->Position() + DropshadowSettings::OFFSET * shadowOffsetMultiplier);
}

}  // namespace Zandrel
