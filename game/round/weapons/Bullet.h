#pragma once

#include "engine/Collider.h"
#include "engine/Sound.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/IBullet.h"

namespace Zandrel {

class Weapon;

/// A fired projectile: it flies until it hits a box or leaves the picture, and is used again.
class Bullet : public Component, public IBullet {
public:
    Event<Ref<Box>> onBoxCollision;
    Event<Ref<Bullet>> onBulletRemoved;  ///< once for each use

    // --- what the weapon says of this shot
    void SetSourceWeapon(Ref<Weapon> weapon) { sourceWeapon = weapon; }
    Ref<Weapon> SourceWeapon() const { return sourceWeapon; }
    /// It came out of an empty magazine: the end of the round doesn't wait for it.
    void SetExtraBullet() { extraBullet = true; }
    /// A miss doesn't count as one.
    void DontResetComboOnMiss() { resetCombo = false; }
    /// Flies on through what it hits.
    void SetPiercing(bool piercing);
    bool IsPiercing() const { return isPiercing; }
    /// The black boxes that it hits cost nothing.
    void MakeGameoverBoxKillable() { makesHarmless = true; }
    /// Whether one that this weapon has fired still flies, extra ones aside.
    static bool AnyInPlay(Ref<Weapon> weapon);

    int BoxCollisionCount() const { return boxCollisionCount; }
    virtual bool ResetCombo() const { return resetCombo && boxCollisionCount == 0; }

    // --- what boxes see
    void BoxCollision(Ref<Box> box) override;
    Ref<Object> Transform() final { return object; }
    Ref<ParticleEffect> ImpactEffect() const final { return impactEffect; }

    /// For the next use, at the end of which it is called. Without one it is destroyed then.
    void SetReturnToPoolAction(std::function<void()> action) {
        returnToPoolAction = std::move(action);
        bulletRemoved = false;
    }

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisposed() override;

    virtual bool ShouldRemoveOnBoxCollision() const { return !isPiercing; }
    virtual void WillRemoveBulletBecauseOutOfScreen() { RemoveBullet(); }
    virtual void RemoveBullet();
    /// As before its first use.
    virtual void ResetBullet();
    void CountBoxCollision() { boxCollisionCount++; }
    void NotifyBulletRemovedListeners();
    void NotifyBulletManager();

private:
    bool IsBulletOutOfScreen() const;

    Ref<ParticleEffect> impactEffect;
    Ref<Sound> impactSound;
    float impactSoundVolume = 1;
    EDITOR_FIELDS(Bullet, Component, impactEffect, impactSound, impactSoundVolume)

    Ref<Weapon> sourceWeapon;
    Ref<Collider> bulletCollider;
    bool originalIsTrigger = false;
    int boxCollisionCount = 0;
    bool extraBullet = false, resetCombo = true, isPiercing = false, makesHarmless = false;
    bool outOfScreenRemoveTriggered = false, bulletRemoved = false, bulletRemovedEventInvoked = false,
         bulletManagerNotified = false;
    std::function<void()> returnToPoolAction;
};

}  // namespace Zandrel
