#pragma once

#include "game/round/boxes/SpecialBoxes.h"

namespace Zandrel {

class Popup;

/// The black box: a hit costs a life, unless something forgives it. It pays nothing.
class BoxGameOver : public BoxWithParticles {
public:
    /// Its hits are harmless, until it is used again.
    void SetKillable(bool harmless) { killable = harmless; }
    bool IsKillable() const { return killable; }

    void HandleProjectileCollision(float boxKillDelay) override;
    void ProcessBoxDestruction() override;
    void Reward() override {}
    void OnSpawned() override;
    void ResetBox() override;

protected:
    void OnCreated() override;

private:
    void Punish();

    Ref<Sound> spawnSound;
    Ref<Popup> failPopup, shieldPopup;
    EDITOR_FIELDS(BoxGameOver, BoxWithParticles, spawnSound, failPopup, shieldPopup)

    bool killable = false, punished = false;
};

}  // namespace Zandrel
