#include "engine/Sprites.h"
#include "game/round/weapons/guns/BowBase.h"

namespace Zandrel {

/// A bow whose string is drawn from tip to arrow to tip.
class Bow : public BowBase {
protected:
    void OnStarted() override {
        BowBase::OnStarted();
        UpdateStringPosition();
    }
    void OnFrame() override {
        UpdateStringPosition();
        BowBase::OnFrame();
    }

private:
    void UpdateStringPosition() {
        Vec2 notch = ConnectionPoint()->Position();
        stringTop->points = {notch, stringAttachPointTop->Position()};
        stringBottom->points = {stringAttachPointBottom->Position(), notch};
    }

    Ref<Line> stringTop, stringBottom;
    Ref<Object> stringAttachPointTop, stringAttachPointBottom;
    EDITOR_FIELDS(Bow, BowBase, stringTop, stringBottom, stringAttachPointTop, stringAttachPointBottom)
};
COMPONENT(Bow);

}  // namespace Zandrel
