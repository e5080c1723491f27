#pragma once

#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {

/// What the player had when the round's scene began, and what the round has brought.
class IngameStatsManager : public Singleton<IngameStatsManager> {
public:
    int TotalDestroyedBoxes = 0, TotalDestroyedGoldBoxes = 0, TotalDestroyedSpecialXPBoxes = 0;
    int TotalCollectedGold = 0, TotalCollectedPowerups = 0;
    float TotalCollectedXP = 0, TotalCollectedSpecialXP = 0;  ///< also what fell on a locked level
    int AbilityActivated = 0;

    int GameStartGold = 0, GameStartTokens = 0, GameStartEvolutionTokens = 0;
    int GameStartLevel = 0, GameStartSpecialLevel = 0;
    float GameStartXP = 0, GameStartSpecialXP = 0;
    bool SpecialXpSpawningActive = false;

protected:
    void OnCreated() override;
    void OnDisposed() override;

private:
    void OnBoxDestroyed(BoxDestroyReason reason, BoxType type);
    void OnGoldIngameValueChanged(int amount) { TotalCollectedGold += amount; }
    void OnXPGained(float amount) { TotalCollectedXP += amount; }
    void OnSpecialXPGained(float amount) { TotalCollectedSpecialXP += amount; }
    void OnPowerupCollected(int value) { TotalCollectedPowerups += value; }
    void OnAbilityActivated() { AbilityActivated++; }

    Ref<IntEvent> powerupCollectedEvent;
    EDITOR_FIELDS(IngameStatsManager, Singleton<IngameStatsManager>, powerupCollectedEvent)
};

}  // namespace Zandrel
