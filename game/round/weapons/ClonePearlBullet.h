#pragma once

#include "game/round/weapons/Bullet.h"

namespace Zandrel {

/// Sits on a box and destroys it in its own time.
class IBoxDestroyHandler {
public:
    virtual ~IBoxDestroyHandler() = default;
    virtual void ReceiveBoxToDestroy(Ref<Box> box) = 0;
};

/// What a hit has set on a box. It goes with it.
class BoxRider : public Component, public IBoxDestroyHandler {
public:
    void ReceiveBoxToDestroy(Ref<Box> box) override { boxToDestroy = box; }

protected:
    void OnDeactivated() override { Destroy(Ref<Object>(object)); }
    void DestroyBox();

private:
    EDITOR_FIELDS(BoxRider, Component)
    Ref<Box> boxToDestroy;
};

/// Leaves something at the box that it hits. Boxes that don't end with the first hit, or end in a way of their own, get
/// nothing.
class ClonePearlBullet : public Bullet {
public:
    /// What it leaves in this use, and how far from the middle of the box. Set on the box, that is what destroys it;
    /// then the offset is turned over if the weapon stands on the right.
    void SetCloneTemplate(Ref<Object> clone, Vec2 offset, bool setOnBox,
                          std::function<void(Ref<Object>)> whenCreated = {});
    void BoxCollision(Ref<Box> box) override;
    bool UseOwnBoxDestroyHandler(Ref<Box>) override { return lastCollisionOwnedBoxDestruction; }

protected:
    void ResetBullet() override;

private:
    struct Clone {
        Ref<Object> original;
        Vec2 offset;
        bool setOnBox = false;
        std::function<void(Ref<Object>)> whenCreated;
        void LeaveAt(Ref<Box> box) const;
    };
    EDITOR_FIELDS(ClonePearlBullet, Bullet)
    Clone clone;
    bool lastCollisionOwnedBoxDestruction = false;
};

}  // namespace Zandrel
