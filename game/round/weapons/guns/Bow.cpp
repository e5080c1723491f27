#include "game/round/weapons/guns/Bow.h"

namespace Zandrel {

COMPONENT(Bow);

void Bow::OnStarted() {
    BowBase::OnStarted();
    UpdateStringPosition();
}

void Bow::OnFrame() {
    UpdateStringPosition();
    BowBase::OnFrame();
}

void Bow::UpdateStringPosition() {
    Vec2 notch = ConnectionPoint()->Position();
    stringTop->points = {notch, stringAttachPointTop->Position()};
    stringBottom->points = {stringAttachPointBottom->Position(), notch};
}

}  // namespace Zandrel
