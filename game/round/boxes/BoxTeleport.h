#pragma once

#include "game/round/boxes/SpecialBoxes.h"

namespace Zandrel {

/// Hops away from its first hits: down when it is high, up when it is low.
class BoxTeleport : public BoxWithIcon {
public:
    bool CanStilTeleport() const { return timesTeleported < amountToTeleport; }
    void HandleProjectileCollision(float boxKillDelay) override;
    void OnSpawned() override;
    void ResetBox() override;

protected:
    void ShowAdditionalElements() override;
    void HideAdditionalElements() override;

private:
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
    EDITOR_FIELDS(BoxTeleport, BoxWithIcon, amountsToTeleport, boxCollision, teleportSound1, teleportSound2,
                  teleportParticles, teleportYOffset, teleportDownWhenFallingUntil, teleportDownWhenRisingAt,
                  yForceTeleportDown, reachMinAtDownVelocity, reachMaxAtDownVelocity, yForceTeleportUp,
                  reachMinAtUpVelocity, reachMaxAtUpVelocity)

    int amountToTeleport = 0, timesTeleported = 0;
};

}  // namespace Zandrel
