#pragma once

#include "game/collection/BoxTypes.h"
#include "game/round/weapons/WeaponAbility.h"

namespace Zandrel {

/// Larger boxes, easier to hit.
class BiggerBoxesAbility : public WeaponAbility {
protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    EDITOR_FIELDS(BiggerBoxesAbility, WeaponAbility)
};

/// While the player aims, boxes are slow and near. None has armour.
class SlowMotionAbility : public WeaponAbility {
public:
    std::vector<BoxType> PreventBoxes() const override { return {BoxType::GameOver, BoxType::Teleport}; }
    void OnFrameWhenActive() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void SetBetterAim(bool on);
    EDITOR_FIELDS(SlowMotionAbility, WeaponAbility)
    bool betterAim = false;
};

/// Every box that is thrown is of one kind.
class SingleBoxAbility : public WeaponAbility {
protected:
    void OnActivate() override;
    void OnDeactivate() override;
    virtual BoxType ThrownBox() const = 0;

private:
    EDITOR_FIELDS(SingleBoxAbility, WeaponAbility)
};

class GoldRushAbility : public SingleBoxAbility {
    BoxType ThrownBox() const override { return BoxType::Gold; }
    EDITOR_FIELDS(GoldRushAbility, SingleBoxAbility)
};

class ScoreRushAbility : public SingleBoxAbility {
    BoxType ThrownBox() const override { return BoxType::Score; }
    EDITOR_FIELDS(ScoreRushAbility, SingleBoxAbility)
};

}  // namespace Zandrel
