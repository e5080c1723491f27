#pragma once

#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {

/// The waves of the playground: each chosen thrower throws one box of a chosen kind, and the next wave follows when the
/// air is empty, or at a fixed interval. None starts while the settings are open.
class BoxSpawnManagerSandbox : public BoxSpawnManager {
public:
    static Ref<BoxSpawnManagerSandbox> Instance() { return BoxSpawnManager::Instance().As<BoxSpawnManagerSandbox>(); }

    std::vector<BoxType> SelectedBoxTypes;     ///< by equal chances; the plain one if none is chosen
    std::vector<int> ActiveBoxSpawnerIndices;  ///< who throws; one named twice throws twice
    void OnActiveBoxSpawnersChanged();
    /// How many throwers there are.
    int CurrentGameScale() const { return static_cast<int>(Spawner().size()); }
    void OnBoxAmountSliderValueChanged(int gameScale);
    /// For a weapon that needs more or less room now.
    void RefreshGameSceneSettings();

    bool IsCrazyBoxSpawnEnabled() const { return isCrazyBoxSpawnEnabled; }
    void SetCrazyBoxSpawnEnabled(bool enabled);
    float CrazyBoxSpawnInterval() const { return crazyBoxSpawnInterval; }
    void SetCrazyBoxSpawnInterval(float seconds);

    void SetChangingSettings(bool changing);

    void SetWave(const std::vector<Ref<BoxSpawner>>& spawners, int iterations, MinMaxFloat delay) override;
    void AllBoxesDestroyed() override;
    std::pair<Ref<Box>, BoxArmorMode> GetRandomBox() override;

private:
    void ScheduleWave(float delay);
    void ScheduleFirstWave() { ScheduleWave(hasSpawnedInitialWave ? 0 : initialDelay); }
    void InitializeSandboxBoxes();
    std::vector<Ref<BoxSpawner>> ChosenSpawners() const;
    void CountThrow();
    void RestartCrazyBoxSpawn();
    Routine CrazyBoxSpawn();

    int minimumBoxSpawners = 1;
    EDITOR_FIELDS(BoxSpawnManagerSandbox, BoxSpawnManager, minimumBoxSpawners)

    bool isCrazyBoxSpawnEnabled = false, isChangingSettings = false, willSpawn = false, hasSpawnedInitialWave = false;
    float crazyBoxSpawnInterval = 2.5f;
    int pendingBoxThrows = 0;  // of the present wave
    Routine crazyBoxSpawnRoutine;
};

}  // namespace Zandrel
