#pragma once

#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {

class ComboDisplay;
class Weapon;
class IngameCoinDisplay;

/// From this combo on everything looks and sounds like this.
struct ComboStage {
    int count = 0;
    Colour displayColor;
    float fontSize = 0;
    Ref<Sound> sound;
    bool comboClaimed = false;  ///< reached since the last loss
    RECORD_FIELDS(ComboStage, count, displayColor, fontSize, sound)
};

/// Counts the boxes destroyed without a miss, by the multiplier of the weapon: a whole part, and a chance for one more.
class ComboCountManager : public Component {
public:
    static inline StaticEvent<int> onComboChanged;
    static inline PerRun<int> HighestComboThisRound = 0;
    int Combo() const { return combo; }
    /// Losses that a booster still forgives.
    int AllowableComboDropTimes() const { return allowableComboDropTimes; }
    void SetComboMultiplier(float multiplier);
    virtual void ResetCombo();

protected:
    void OnCreated() override;
    virtual bool IsComboGameplayRunning() const;
    virtual void OnBoxDestroyed(Ref<Box> box);
    virtual int ComboForBoxHit() const;
    virtual void OnGameStart();
    /// Whether this combo is one of those that are shown at the box.
    virtual bool IsPopupDue() { return combo >= lastComboPopup + comboPopupInterval; }
    /// Where a lost combo begins again.
    virtual int ComboResetValue() const { return 0; }

    void ApplyStage(const ComboStage& stage, float fadeSeconds);
    bool preventCombo = false;
    std::vector<ComboStage> stages;  // by their count
    int combo = 0, lastComboPopup = 0, comboPopupInterval = 10;
    const ComboStage* currentStage = nullptr;

private:
    bool ShouldCountCombo(const Box& box);
    bool IsComboHit(const Box& box) const;
    bool ClaimStages(Box& box);
    void AddCountPopup(Box& box);
    bool ForgiveDrop();
    void StartComboDisplay();
    void ResetLook();
    void OnDefaultWeaponCreated();
    void OnProjectileMissed(bool resetCombo);
    void OnPowerupStarted();
    void OnPowerupEnded();
    void OnAbilityActivated();
    void OnAbilityDeActivated();

    Ref<Sound> failSound, comboPopupSoundEffect;
    Ref<ComboDisplay> comboDisplay;
    Ref<IngameCoinDisplay> coinDisplay;
    int minCombo = 3;
    float soundVolume = 0.75f;
    EDITOR_FIELDS(ComboCountManager, Component, failSound, comboDisplay, coinDisplay, minCombo, comboPopupInterval,
                  comboPopupSoundEffect, soundVolume, preventCombo, stages)
    SHOWN(combo)

    bool comboActive = false;  // its display has come since the last loss
    int comboBeforePowerup = 0;
    const ComboStage* stageBeforePowerup = nullptr;
    int comboBaseAmount = 0;
    float comboBonusChance = 0;
    bool preventComboLossOnMiss = false;
    Routine disablePreventComboLossRoutine;
    int allowableComboDropTimes = 0;
};

/// Shows how many boxes one shot has cleared the air of.
class ComboShotChainManager : public Component {
protected:
    void OnCreated() override;

private:
    void OnShotFired() { combo = 0; }
    void OnWeaponCreated(Ref<Weapon> weapon);
    void OnBoxDestroyed(Ref<Box> box);

    EDITOR_FIELDS(ComboShotChainManager, Component)
    int combo = 0;
    bool blockComboChains = false;
};

/// Hits that follow each other quickly sound higher and higher.
class TrickshotManager : public Component {
protected:
    void OnCreated() override;
    void OnFrame() override { boxDestroyTimer += Clock::Delta(); }

private:
    void OnBoxDestroyed(Ref<Box> box);

    bool enableTrickshots = false;
    float timeBetweenBoxDestroy = 0.5f;  // seconds
    std::vector<Ref<Sound>> quickBoxComboSounds;
    EDITOR_FIELDS(TrickshotManager, Component, enableTrickshots, timeBetweenBoxDestroy, quickBoxComboSounds)
    float boxDestroyTimer = 0;
    int quickBoxDestroyComboCounter = -1;
};

}  // namespace Zandrel
