#pragma once

#include "engine/Image.h"
#include "engine/Label.h"
#include "game/collection/balances/DoubleCurrencyManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"

namespace Zandrel {

class AnchorPosTweener;
class Box;

/// What the round has earned of one currency. It slides in with the first gain.
class IngameCurrencyDisplay : public Component {
public:
    /// The colour of the combo, unless it is the doubled currency.
    void SetDisplay(Colour colour);
    void ResetDisplay() { SetDisplay(initialColor); }

protected:
    void OnCreated() override;
    virtual DoubleCurrencyManager::Currency DoubleCurrencyRef() const { return DoubleCurrencyManager::Currency::None; }
    virtual void SubscribeToValueChanged() = 0;
    virtual int ReferenceValue() const = 0;
    virtual void UpdateLabel();
    void UpdateDisplay(int amount);
    void Appear();

    Ref<Label> label;
    Ref<Image> background;

private:
    Ref<Object> displayParent, doubleModeIcon;
    Ref<Picture> doubleModeBackground;
    EDITOR_FIELDS(IngameCurrencyDisplay, Component, displayParent, label, background, doubleModeIcon,
                  doubleModeBackground)
    bool active = false, doubleModeActive = false;
    Colour initialColor;
    Tween punch;
};

class IngameCoinDisplay : public IngameCurrencyDisplay {
protected:
    DoubleCurrencyManager::Currency DoubleCurrencyRef() const override { return DoubleCurrencyManager::Currency::Gold; }
    void SubscribeToValueChanged() override;
    int ReferenceValue() const override;
    EDITOR_FIELDS(IngameCoinDisplay, IngameCurrencyDisplay)
};

/// The way to the next level. Where the track is locked it shows that instead of counting.
class IngameXPDisplayBase : public IngameCurrencyDisplay {
protected:
    void OnCreated() override;
    virtual LevelTrack& Track() const = 0;
    virtual bool IsBoxOfCorrectCurrency(Ref<Box>) const { return true; }
    int ReferenceValue() const override { return static_cast<int>(Track().CollectedXPForNextLevel()); }
    void UpdateLabel() override;
    void OnXPGained(float) { UpdateDisplay(0); }
    void OnLevelUp();

private:
    void SetLevelLock();
    void OnFirstBoxDestroyed(Ref<Box> box);
    std::string Progress() const;

    Ref<Object> levelLock;
    Ref<Image> xpIcon, doubleIconBackground;
    Ref<Label> doubleIconLabel;
    Colour lockedColor;
    LocalizedString maxLevelStringL;
    EDITOR_FIELDS(IngameXPDisplayBase, IngameCurrencyDisplay, levelLock, xpIcon, doubleIconBackground, doubleIconLabel,
                  lockedColor, maxLevelStringL)
    bool levelLockActive = false;
};

class IngameXPDisplay : public IngameXPDisplayBase {
protected:
    LevelTrack& Track() const override { return *PlayerLevelManager::Instance(); }
    DoubleCurrencyManager::Currency DoubleCurrencyRef() const override { return DoubleCurrencyManager::Currency::XP; }
    void SubscribeToValueChanged() override;
    EDITOR_FIELDS(IngameXPDisplay, IngameXPDisplayBase)
};

class IngameSpecialXpDisplay : public IngameXPDisplayBase {
protected:
    LevelTrack& Track() const override { return *SpecialLevelManager::Instance(); }
    DoubleCurrencyManager::Currency DoubleCurrencyRef() const override {
        return DoubleCurrencyManager::Currency::SpecialXP;
    }
    void SubscribeToValueChanged() override;
    bool IsBoxOfCorrectCurrency(Ref<Box> box) const override;
    EDITOR_FIELDS(IngameSpecialXpDisplay, IngameXPDisplayBase)
};

/// Shows the counter of the doubled currency, else that of gold.
class IngameCurrencyDisplayManager : public Component {
protected:
    void OnCreated() override;

private:
    Ref<Object> goldDisplay, levelDisplay, specialLevelDisplay;
    EDITOR_FIELDS(IngameCurrencyDisplayManager, Component, goldDisplay, levelDisplay, specialLevelDisplay)
};

}  // namespace Zandrel
