#pragma once

#include "game/round/boxes/Box.h"

namespace Zandrel {

/// Hit once, it falls into smaller ones that sink slowly. Those don't split again.
class BoxSlime : public Box {
public:
    bool CanStilSplit() const { return canStilSplit; }
    void HandleProjectileCollision(float boxKillDelay) override;
    void ResetBox() override;

private:
    static void SpawnMiniSlimeBox(const BoxSlime& parent, Vec2 origin, int spawnAmount, int splitNumber);

    Ref<Sound> splitSound;
    float splitBoxScaleFactor = 1;
    MinMaxFloat childBoxYVelocity, childBoxXVelocity;
    MinMaxInt splitBoxCount;
    EDITOR_FIELDS(BoxSlime, Box, splitSound, splitBoxScaleFactor, childBoxYVelocity, childBoxXVelocity, splitBoxCount)

    bool canStilSplit = true;
};

/// Hops away from its first hits: down when it is high, up when it is low.
class BoxTeleport : public Box {
public:
    bool CanStilTeleport() const { return timesTeleported < amountToTeleport; }
    void HandleProjectileCollision(float boxKillDelay) override;
    void OnSpawned() override;
    void ResetBox() override;
    int SetSortingOrder(int sortingOrder) override;

protected:
    void OnCreated() override;
    void ShowAdditionalElements() override { SetIconActive(true); }
    void HideAdditionalElements() override { SetIconActive(false); }

private:
    int ChooseAmountToTeleport() const;
    void SetIconActive(bool active);
    void Teleport();

    MinMaxInt amountsToTeleport;
    Ref<BoxCollisionForwarder> boxCollision;
    Ref<Sound> teleportSound1, teleportSound2;
    Ref<ParticleEffect> teleportParticles;
    MinMaxFloat teleportYOffset;
    float teleportDownWhenFallingUntil = 0, teleportDownWhenRisingAt = 0;
    MinMaxFloat yForceTeleportDown;
    float reachMinAtDownVelocity = 0, reachMaxAtDownVelocity = 0;
    MinMaxFloat yForceTeleportUp;
    float reachMinAtUpVelocity = 0, reachMaxAtUpVelocity = 0;
    Ref<Sprite> iconSpriteRenderer, iconShadowSpriteRenderer;
    EDITOR_FIELDS(BoxTeleport, Box, amountsToTeleport, boxCollision, teleportSound1, teleportSound2, teleportParticles,
                  teleportYOffset, teleportDownWhenFallingUntil, teleportDownWhenRisingAt, yForceTeleportDown,
                  reachMinAtDownVelocity, reachMaxAtDownVelocity, yForceTeleportUp, reachMinAtUpVelocity,
                  reachMaxAtUpVelocity, iconSpriteRenderer, iconShadowSpriteRenderer)

    int amountToTeleport = 0, timesTeleported = 0;
};

}  // namespace Zandrel
