#pragma once

#include <unordered_map>

#include "game/foundation/InstancePool.h"
#include "game/round/Wanted.h"
#include "game/round/boxes/BoxSpawner.h"

namespace Zandrel {

class AmmoBoxSpawnManager;
class BoxTimeoutManager;
class GameSceneSettings;
class PowerupBoxManager;
enum class BoxType;

/// Who or what took a box out of the air.
enum class BoxDestroyReason {
    ProjectileCollision,
    AbilityEffectCollision,
    OutOfBounds,
    Default,
    ComboModeWeaponSwitching,
    SandboxSettingsChanges
};
ENUM_NAMES(BoxDestroyReason, ProjectileCollision, AbilityEffectCollision, OutOfBounds, Default,
           ComboModeWeaponSwitching, SandboxSettingsChanges)

enum class BoxArmorMode { Random, ForceArmor, PreventArmor };
ENUM_NAMES(BoxArmorMode, Random, ForceArmor, PreventArmor)

/// Runs the waves: gives the spawners their throws, chooses the boxes, knows which are in the air, and starts the next
/// wave when the air is empty.
class BoxSpawnManager : public Singleton<BoxSpawnManager> {
public:
    /// Who wants all boxes gone. Event boxes stay unless it is Other.
    enum class Source { ExplosionBox, PowerupStart, PowerupEnd, AbilityActivated, Other };

    enum class ESpawnCondition { SpecialXpActive, SpecialXpInactive, HalloweenSpecial, ChristmasSpecial };
    struct BoxChance {
        Ref<Box> box;
        int chance = 0;  ///< its weight beside the others'
        RECORD_FIELDS(BoxChance, box, chance)
    };
    struct ConditionalBoxChance {
        Ref<Box> box;
        ESpawnCondition condition{};
        Ref<Box> fallbackBox;
        int chance = 0;
        std::shared_ptr<BoxChance> CheckAndConvertToBoxChance() const;
        RECORD_FIELDS(ConditionalBoxChance, box, condition, fallbackBox, chance)
    };
    struct PredefinedWaveBox {
        Ref<Box> box;
        Ref<BoxSpawner> boxSpawner;
        BoxArmorMode armorMode = BoxArmorMode::Random;
        RECORD_FIELDS(PredefinedWaveBox, box, boxSpawner, armorMode)
    };
    struct PredefinedWave {
        std::vector<PredefinedWaveBox> predefinedWaveBoxes;
        size_t counter = 0;  // boxes taken from it so far
        RECORD_FIELDS(PredefinedWave, predefinedWaveBoxes)
    };

    static inline StaticEvent<Ref<Box>> onBoxSpawned;    ///< it entered the air
    static inline StaticEvent<Ref<Box>> onBoxDestroyed;  ///< it left the air, for any reason
    static inline StaticEvent<> onWaveInitialized;

    // --- waves
    void InitializeNextWave();
    virtual void SetWave(const std::vector<Ref<BoxSpawner>>& spawners, int iterations, MinMaxFloat delay);
    virtual void AllBoxesDestroyed();
    /// Wakes the waves when a throw came to nothing.
    void ContinueIfNothingFlies();
    int WaveCount() const { return waveCount; }  ///< the number of the present wave, from 1
    bool SpawningActive() const { return spawningActive; }
    void SetSpawningActive(bool active) { spawningActive = active; }
    bool PreventNextWave = false;
    bool PreventPowerUpSpawn = false;

    // --- boxes in the air
    const std::vector<Ref<Box>>& BoxesInAir() const { return boxesInAir; }
    std::vector<Ref<Box>> GetBoxesInAirOfType(BoxType type) const;
    void BoxSpawned(Ref<Box> box);
    virtual void RemoveBox(Ref<Box> box);
    /// One after the other.
    void RemoveAllBoxes(Source source, BoxDestroyReason reason = BoxDestroyReason::Default);
    void MakeBoxesInAirNotRemoveLive();
    /// An extra box without a spawner.
    Ref<Box> SpawnBox(BoxType type, Vec2 position, Vec2 velocity, float scaleFactor);
    Ref<Box> GetBoxFromPool(Ref<Box> boxTemplate);

    // --- choice
    virtual std::pair<Ref<Box>, BoxArmorMode> GetRandomBox();
    const std::vector<std::shared_ptr<BoxChance>>& BoxChanceTemplates() const { return boxChanceTemplates; }
    Wanted<BoxType> OnlyBox;  ///< each one that is thrown is of this kind

    // --- what boxes are like: by the scene or, in the playground, by the player, and beside that by abilities
    float BoxSizeMultiplier = 1;
    Wanted<float> WantedBoxSize;  ///< that many times as large
    float BoxSize() const { return BoxSizeMultiplier * WantedBoxSize.Or(1); }
    float ArmoredBoxChance() const { return armoredBoxSpawnChance; }
    void SetArmoredBoxChance(float chance) { armoredBoxSpawnChance = chance; }
    Wanted<float> WantedArmoredBoxChance;

    // --- spawners
    const std::vector<Ref<BoxSpawner>>& Spawner() const { return spawner; }
    bool WillAnySpawnerThrow() const;
    void SetSpawnerCount(int count);
    void IncreaseActiveSpawnerCount(int bonus);
    void SwitchOrientation();
    MinMaxFloat TargetPosY() const { return targetPosY; }
    MinMaxFloat BoxTorgue() const { return boxTorgue; }
    Ref<BoxTimeoutManager> GetBoxTimeoutManager() const { return boxTimeoutManager; }
    Ref<PowerupBoxManager> GetPowerupBoxManager() const { return powerupBoxManager; }

protected:
    void OnCreated() override;
    void OnStarted() override;
    Ref<Box> TemplateOfType(BoxType type) const;

    MinMaxFloat throwDelay, nextWaveDelay;
    float initialDelay = 0;

private:
    void OnGameStart();
    void OnGameEnd() { RemoveAllBoxes(Source::Other); }
    void OnGameRespawn() { RemoveAllBoxes(Source::Other); }
    void ApplyGameSceneSettings(Ref<GameSceneSettings> settings);
    void TrimSpawners();
    std::vector<Ref<BoxSpawner>> GetNextSpawners();
    Routine RemoveAllBoxesRoutine();
    Ref<Box> TryGetNextBoxToRemove() const;
    std::shared_ptr<InstancePool<Box>> GetOrCreateBoxPool(Ref<Box> boxTemplate);
    bool CanSpawnPowerup() const;
    Ref<Box> GetBoxByChance() const;

    std::vector<Ref<BoxSpawner>> spawner;
    std::vector<std::shared_ptr<BoxChance>> boxChanceTemplates;
    std::vector<ConditionalBoxChance> conditionalBoxChanceTemplates;
    float armoredBoxSpawnChance = 0;
    std::vector<PredefinedWave> predefinedWaves;
    MinMaxFloat boxTorgue;
    MinMaxInt activeSpawnerCount{1, 1}, activeSpawnerCountPowerup{1, 1};
    bool spawningActive = true;
    bool throwBoxesInOrder = false, customBoxAmount = false;
    int boxAmount = 0;
    EDITOR_FIELDS(BoxSpawnManager, Singleton<BoxSpawnManager>, spawner, boxChanceTemplates,
                  conditionalBoxChanceTemplates, armoredBoxSpawnChance, predefinedWaves, boxTorgue, throwDelay,
                  nextWaveDelay, activeSpawnerCount, activeSpawnerCountPowerup, initialDelay, spawningActive,
                  throwBoxesInOrder, customBoxAmount, boxAmount)
    SHOWN(waveCount)

    std::vector<Ref<Box>> boxesInAir;
    std::unordered_map<Ref<Box>, std::shared_ptr<InstancePool<Box>>> boxPools;  // by template
    Ref<BoxTimeoutManager> boxTimeoutManager;
    Ref<PowerupBoxManager> powerupBoxManager;
    Ref<AmmoBoxSpawnManager> ammoBoxSpawnManager;
    MinMaxFloat targetPosY{2, 5};
    int waveCount = 0;
    size_t boxOrderCount = 0;
    bool hasUsedLuckyOneBooster = false;
    Routine nextWave, removeAllBoxes;
    bool removeAllKeepEventBoxes = false;
    BoxDestroyReason removeAllDestroyReason = BoxDestroyReason::Default;
};
ENUM_NAMES(BoxSpawnManager::ESpawnCondition, SpecialXpActive, SpecialXpInactive, HalloweenSpecial, ChristmasSpecial)

}  // namespace Zandrel
