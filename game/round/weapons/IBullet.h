#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class Box;
class ParticleEffect;

/// Whatever can hit a box.
class IBullet {
public:
    virtual ~IBullet() = default;
    /// It has hit this box.
    virtual void BoxCollision(Ref<Box> box) = 0;
    /// True if it destroys the box itself, later. Asked right after the hit.
    virtual bool UseOwnBoxDestroyHandler(Ref<Box>) { return false; }
    /// Its x axis is the way it flies.
    virtual Ref<Object> Transform() = 0;
    /// Shown where it hit; may be empty.
    virtual Ref<ParticleEffect> ImpactEffect() const { return {}; }
};

}  // namespace Zandrel
