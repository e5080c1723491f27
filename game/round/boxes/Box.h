#pragma once

#include "engine/Body.h"
#include "engine/Sprites.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/BoxData.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/PopupData.h"
#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {

class BoxBurn;
class BoxCollisionForwarder;
class Dropshadow;
class IBullet;
class ISpecialBoxCollisionHandler;
class WeaponData;

/// The target of the game, from the throw to its removal: armour, hits, falls, and what its destruction shows and pays.
/// Special boxes derive from it.
class Box : public Component {
public:
    /// It has died, and why; never for one that fell out.
    static inline StaticEvent<BoxDestroyReason, BoxType> onBoxDestroyed;
    /// While set, a hit kills through armour.
    static inline PerRun<Wanted<>> ForceDestroyArmoredBoxes;

    BoxType Type() const { return boxType; }
    Ref<BoxData> CurrentBoxData() const { return boxData; }
    Ref<BoxCustomization> CurrentCustomization() const { return currentCustomization; }
    Ref<Body> PhysicsBody() const { return body; }
    Vec2 GetVelocity() const { return body->Velocity(); }
    bool IsArmored() const { return isArmored; }
    bool IsSeen() const;  ///< any of it lies in the picture
    BoxDestroyReason DestroyReason() const { return destroyReason; }
    virtual bool Poolable() const { return true; }

    // --- in the air
    void SetArmorMode(BoxArmorMode mode);
    void ApplyArmorCheck();
    virtual void OnSpawned() {}
    bool RemoveLive() const { return removeLive; }  ///< a fall out of the screen costs a life
    void MakeNotRemoveLive() { removeLive = false; }
    void MakeRemoveLive() { removeLive = true; }
    /// Orders what it draws from this number on; returns the last one it used.
    virtual int SetSortingOrder(int sortingOrder);

    // --- hits
    /// Every hit comes in here.
    virtual void OnProjectileCollided(Ref<IBullet> bullet);
    /// Dooms it; it is removed after the delay.
    virtual void HandleProjectileCollision(float boxKillDelay);
    /// For projectiles that destroy boxes in a way of their own.
    void DelayedHandleProjectileCollision(float boxKillDelay);
    void MarkBoxDestroyedByProjectileCollision();

    // --- the end
    void SetDestroyReason(BoxDestroyReason reason) { destroyReason = reason; }
    virtual void ProcessBoxDestruction();
    virtual void Reward();
    /// In the playground it pays no more than the bullet and says so.
    virtual void RewardNothing();
    virtual PopupType RewardPopup() const { return PopupType::Score; }
    void AddPopupData(const PopupData& data) { destroyTextPopupData.push_back(data); }
    void RemovePopupData(PopupType type);
    /// What it breaks into instead; a radius makes an explosion as large.
    void UpdateParticles(Ref<ParticleEffect> other, float radius = 0) {
        particleTemplate = other;
        explosionRadius = radius;
    }
    void RemoveFromScene();
    bool IsRemoved() const { return removed; }
    void MarkRemoved() { removed = true; }

    // --- its pool
    void SetReturnToPoolAction(std::function<void(Ref<Box>)> action) { returnToPoolAction = std::move(action); }
    /// Makes it ready for a throw, the first one too.
    virtual void ResetBox();

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisposed() override;

    virtual float GetScoreFactor() const;
    /// What is drawn over it, from below to above. Armour hides it.
    virtual std::vector<Object*> AdditionalElements() const { return {}; }
    virtual void ShowAdditionalElements();
    virtual void HideAdditionalElements();
    virtual bool HasFallenOut() const;
    virtual void HandleFailedToDestroyBoxOutOfBounds();
    virtual void CreatePopup();
    virtual void ApplyCustomization();
    void BulletHit(Ref<IBullet> bullet);
    void DisableArmor();
    void GrantBullet();
    void InvokeIntBoxDestroyedEvent();
    int Score() const { return scoreOnDestroy; }
    BoxMaterial Material() const { return material; }
    bool BeginDestruction();
    void ShowExplosion();
    /// Whatever the skin says.
    void UseOwnExplosion() { explosionTemplate = backupExplosionTemplate; }
    /// What it looks like without armour.
    void SetPicture(Ref<Picture> picture) { sprite->picture = boxSprite = picture; }

    Ref<Sprite> sprite;
    Ref<Dropshadow> dropshadow;
    Ref<BoxCollisionForwarder> collision;
    std::vector<PopupData> destroyTextPopupData;  // they compete; the most important one is shown
    bool markedForDestroy = false;
    bool alreadyGrantedBullet = false, alreadyGrantedReward = false;

private:
    /// White and squashed for a moment.
    Routine ShowHit();
    void RememberOriginal();
    void PutOnSkin();
    Ref<BoxCustomization> GetBoxCustomizationToUse() const;
    void ApplyCollisionHandler(const Class* type);
    void UpdateScore();

    BoxType boxType{};
    Ref<BoxData> boxData;
    bool removeLive = true;
    BoxArmorMode armorMode = BoxArmorMode::Random;
    Ref<Object> boxIcon;
    Ref<ParticleEffect> backupExplosionTemplate, backupParticleTemplate;
    BoxMaterial backupMaterial{};
    Ref<IntEvent> boxDestroyedEvent;
    EDITOR_FIELDS(Box, Component, boxType, boxData, removeLive, armorMode, boxIcon, backupExplosionTemplate,
                  backupParticleTemplate, backupMaterial, boxDestroyedEvent)

    Ref<Body> body;
    Ref<BoxBurn> boxBurn;
    Ref<ISpecialBoxCollisionHandler> specialCollisionHandler;
    Ref<BoxCustomization> currentCustomization;
    Ref<ParticleEffect> explosionTemplate, particleTemplate;
    float explosionRadius = 0;
    Routine hit;
    BoxMaterial material{};
    Ref<Picture> boxSprite;  // without armour
    BoxArmorMode activeArmorMode = BoxArmorMode::Random;
    BoxDestroyReason destroyReason = BoxDestroyReason::Default;
    bool isArmored = false, destructionProcessed = false, removed = false;
    int scoreOnDestroy = 0;
    std::function<void(Ref<Box>)> returnToPoolAction;

    /// What a pooled box gets back before it is used again.
    struct Original {
        bool removeLive = true;
        Vec2 scale{1, 1}, iconPosition, iconScale{1, 1};
        float gravityScale = 1, mass = 1, damping = 0;
    } original;
};

/// A box that hands the player a power-up weapon.
class BoxPowerup : public Box {
public:
    Ref<WeaponData> WeaponToSpawn() const { return weaponToSpawn; }
    void InvokePowerupCollectedEvent();
    /// It is a fresh one each time.
    bool Poolable() const override { return false; }

private:
    Ref<IntEvent> powerupCollectedEvent;
    Ref<WeaponData> weaponToSpawn;
    EDITOR_FIELDS(BoxPowerup, Box, powerupCollectedEvent, weaponToSpawn)
};

}  // namespace Zandrel
