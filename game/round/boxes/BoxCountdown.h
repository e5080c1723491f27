#pragma once

#include "engine/Label.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

class Weapon;

/// Its first hit slows everything down and brings a fast weapon: who hits it often enough in time gets the sum.
class BoxCountdown : public BoxPowerup {
public:
    void HandleProjectileCollision(float boxKillDelay) override;
    void Reward() override;

protected:
    void OnCreated() override;
    std::vector<Object*> AdditionalElements() const override { return {countLabel->object}; }
    void OnDisposed() override;
    void ApplyCustomization() override;

private:
    void StartBoxCountdown();
    void StopBoxCountdown();
    void SetBoxCountdownMinigun(Ref<Weapon> weapon);

    Ref<Sound> rewardSound;
    Ref<Label> countLabel;
    MinMaxInt startCount;  // the upper end never comes
    float hitScoreFactor = 0;
    float duration = 0;
    float slowmotionTimeScale = 1;
    float scaleFactor = 0;  // by which it grows with every hit
    EDITOR_FIELDS(BoxCountdown, BoxPowerup, rewardSound, countLabel, startCount, hitScoreFactor, duration,
                  slowmotionTimeScale, scaleFactor)

    bool started = false, willReward = true;
    int counter = 20, scoreOnHit = 0, totalScore = 0;
};

}  // namespace Zandrel
