#pragma once

#include <set>

#include "game/collection/BoxData.h"
#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {

class BoxPowerup;

/// Which kinds of box may be thrown now. Some join only after a number of waves, some are kept out while an ability or
/// a power-up runs.
class BoxTimeoutManager : public Component {
public:
    using BoxChance = std::shared_ptr<BoxSpawnManager::BoxChance>;
    struct InitiallyPreventBox {
        BoxChance boxChance;
        int setActiveAfter = 0;                 ///< waves
        Ref<BoxLevelable> setActiveAfterStats;  ///< or as many as the box's level says
        int SetActiveAfter() const;
        RECORD_FIELDS(InitiallyPreventBox, boxChance, setActiveAfter, setActiveAfterStats)
    };

    const std::vector<BoxChance>& AvailableBoxes() const { return availableBoxes; }
    /// What is due before the next wave is numbered.
    void CheckWaveActions();
    void PreventBoxes(const std::vector<BoxType>& types);
    void ResetPreventBoxes();

protected:
    void OnStarted() override;

private:
    struct CustomWaveAction {
        std::function<void()> action;
        int waveCount;
    };
    void AddAvailableBox(BoxChance entry);
    void TimeoutPowerupBox();

    std::vector<InitiallyPreventBox> initiallyPreventBoxes;
    int powerupTimeoutWaves = 0;  // without power-up boxes after one has ended
    EDITOR_FIELDS(BoxTimeoutManager, Component, initiallyPreventBoxes, powerupTimeoutWaves)

    Ref<BoxSpawnManager> boxSpawnManager;
    std::vector<BoxChance> availableBoxes, preventedAvailableBoxes;
    std::set<BoxType> preventedBoxTypes;
    std::vector<CustomWaveAction> onWaveInitializedActions;
};

/// The chance of a special box, in percent, which grows with every wave in which it could come.
class ProbabilitySpawnManager : public Component {
public:
    float Probability() const { return probability; }
    virtual bool CanSpawnBox() const = 0;

protected:
    void OnCreated() override;
    virtual float GetProbabilityIncreaseFactor() const = 0;
    float probability = 0;

private:
    void OnWaveInitialized();
    EDITOR_FIELDS(ProbabilitySpawnManager, Component)
};

/// Brings ammunition to who has hardly any left.
class AmmoBoxSpawnManager : public ProbabilitySpawnManager {
public:
    bool CanSpawnBox() const override;
    Ref<Box> TakeBox();

protected:
    float GetProbabilityIncreaseFactor() const override;

private:
    Ref<Box> box;
    int minAmmoForBox = 0;
    EDITOR_FIELDS(AmmoBoxSpawnManager, ProbabilitySpawnManager, box, minAmmoForBox)
};

/// Brings the power-ups that the player owns in an order of their own, one at a time. One that was just bought comes
/// first.
class PowerupBoxManager : public ProbabilitySpawnManager {
public:
    bool CanSpawnBox() const override;
    bool ComesWithoutChance() const { return testPowerup || WillSpawnRecentPurchasedPowerup; }
    /// The next one, empty if the player owns none. Looking at it leaves it there.
    Ref<Box> GetPowerupBox(bool goToNextPowerupBox);
    /// The one in the air comes again.
    void ReducePowerUpIndex();
    /// One has ended: the next may come after this wave.
    void RestUntil(int wave);
    bool PowerupBoxAvailable = true;
    bool WillSpawnRecentPurchasedPowerup = false;

protected:
    void OnCreated() override;
    float GetProbabilityIncreaseFactor() const override;

private:
    void PutRecentPurchaseLast();
    void OnBoxDestroyed(Ref<Box> removed);
    void OnPowerupCollected() { WillSpawnRecentPurchasedPowerup = false; }

    std::vector<Ref<BoxPowerup>> powerupBoxTemplates;
    bool preventPowerups = false, testPowerup = false;
    std::vector<Ref<BoxPowerup>> testPowerups;
    Ref<BoxData> powerupBoxData;
    int minPowerupWaveCount = 0;
    EDITOR_FIELDS(PowerupBoxManager, ProbabilitySpawnManager, powerupBoxTemplates, preventPowerups, testPowerup,
                  testPowerups, powerupBoxData, minPowerupWaveCount)

    size_t currentPowerupIndex = 0;
    int restsUntilWave = -1;
};

}  // namespace Zandrel
