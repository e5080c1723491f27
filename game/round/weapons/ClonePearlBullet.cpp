#include "game/round/weapons/ClonePearlBullet.h"

#include "game/collection/BoxTypes.h"
#include "game/foundation/CLogger.h"
#include "game/round/BoxManager.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/BoxSlime.h"
#include "game/round/boxes/BoxTeleport.h"

namespace Zandrel {

COMPONENT(ClonePearlBullet);
COMPONENT(BoxRider);

namespace {
bool PreventsClone(Ref<Box> box) {
    Ref<BoxSlime> slime = box.As<BoxSlime>();
    Ref<BoxTeleport> teleporting = box.As<BoxTeleport>();
    return box->IsArmored() || box->Type() == BoxType::Explosion || box->Type() == BoxType::Powerup ||
           (slime && slime->CanStilSplit()) || (teleporting && teleporting->CanStilTeleport());
}
}  // namespace

void ClonePearlBullet::SetCloneTemplate(Ref<Object> original, Vec2 offset, bool setOnBox,
                                        std::function<void(Ref<Object>)> whenCreated) {
    clone = {original, offset * Vec2{setOnBox ? GameManager::Side() : 1, 1}, setOnBox, std::move(whenCreated)};
}

void ClonePearlBullet::BoxCollision(Ref<Box> box) {
    Clone left = PreventsClone(box) ? Clone() : clone;  // the hit may end this use
    lastCollisionOwnedBoxDestruction = left.original && left.setOnBox;
    Bullet::BoxCollision(box);
    if (left.original) left.LeaveAt(box);
}

void ClonePearlBullet::Clone::LeaveAt(Ref<Box> box) const {
    Ref<Object> fresh = Instantiate(original, box->object->Position() + offset);
    if (whenCreated) whenCreated(fresh);
    if (!setOnBox) return;
    fresh->SetParent(box->object);
    if (Ref<IBoxDestroyHandler> handler = fresh->Find<IBoxDestroyHandler>()) {
        handler->ReceiveBoxToDestroy(box);
    } else {
        CLogger::LogError("IBoxDestroyHandler is missing on " + original->Name());
    }
}

void ClonePearlBullet::ResetBullet() {
    Bullet::ResetBullet();
    clone = {};
}

// --- what it leaves

void BoxRider::DestroyBox() {
    if (boxToDestroy) boxToDestroy->DelayedHandleProjectileCollision(BoxManager::Instance()->BoxKillDelay());
    Destroy(Ref<Object>(object));
}

}  // namespace Zandrel
