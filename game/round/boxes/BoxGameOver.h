#pragma once

#include "engine/Particles.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

class Popup;

/// The black box: a hit costs a life, unless something forgives it. It pays nothing.
class BoxGameOver : public Box {
public:
    /// Its hits are harmless, until it is used again.
    void SetKillable(bool harmless) { killable = harmless; }
    bool IsKillable() const { return killable; }

    void HandleProjectileCollision(float boxKillDelay) override;
    void ProcessBoxDestruction() override;
    void Reward() override {}
    void OnSpawned() override;
    void ResetBox() override;
    int SetSortingOrder(int sortingOrder) override;

protected:
    void OnCreated() override;
    void ShowAdditionalElements() override;
    void HideAdditionalElements() override;

private:
    void Punish();

    Ref<Sound> spawnSound;
    Ref<Popup> failPopup, shieldPopup;
    std::vector<Ref<Particles>> additonalElements;
    EDITOR_FIELDS(BoxGameOver, Box, spawnSound, failPopup, shieldPopup, additonalElements)

    bool killable = false, punished = false;
};

}  // namespace Zandrel
