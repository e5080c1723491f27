#pragma once

#include "game/round/weapons/IBullet.h"
#include "game/round/weapons/SpawnPool.h"

namespace Zandrel {

/// What weapons and abilities throw besides their shots. It flies for a moment and goes back to its pool.
class Thrown : public Component {
public:
    /// Called once, when it has done its work.
    void SetReturnToPoolAction(std::function<void()> action) { returnToPoolAction = std::move(action); }

protected:
    void OnActivated() override;
    void OnOverlapBegan(Collider& other) override;
    virtual bool ReturnsByItself() const { return true; }
    /// True if it ends here.
    virtual bool Hit(Ref<Box> box) = 0;
    void ReturnToPool();

private:
    EDITOR_FIELDS(Thrown, Component)
    std::function<void()> returnToPoolAction;
    bool hasHit = false;
};

/// Breaks boxes, armoured ones too. Black ones vanish without a penalty.
class AbilityEffect : public Thrown, public IBullet {
public:
    void BoxCollision(Ref<Box>) override {}
    Ref<Object> Transform() override { return object; }

protected:
    bool ReturnsByItself() const override { return shouldReturnToPoolAfterSeconds; }
    bool Hit(Ref<Box> box) override;

private:
    bool shouldReturnToPoolAfterSeconds = true, destroyOnFirstHit = true;
    EDITOR_FIELDS(AbilityEffect, Thrown, shouldReturnToPoolAfterSeconds, destroyOnFirstHit)
};

/// Takes one box out of the air, without a hit.
class ThrownPiece : public Thrown {
protected:
    bool Hit(Ref<Box> box) override;

private:
    EDITOR_FIELDS(ThrownPiece, Thrown)
};
class MiniBubble : public ThrownPiece {
    EDITOR_FIELDS(MiniBubble, ThrownPiece)
};
class SplitShotProjectile : public ThrownPiece {
    EDITOR_FIELDS(SplitShotProjectile, ThrownPiece)
};

/// Throws copies of one template.
class ThrownPool {
public:
    ThrownPool(Ref<Thrown> original, int capacity, int maxIdle) : pool(original, capacity, maxIdle) {}
    Ref<Thrown> Throw(Vec2 position, Vec2 velocity);
    /// Evenly in all directions, the first one to the right.
    void ThrowRing(Vec2 centre, int count, float speed);

private:
    SpawnPool<Thrown> pool;
};

}  // namespace Zandrel
