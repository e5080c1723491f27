#pragma once

#include "engine/Sprites.h"
#include "game/Zandrel.h"

namespace Zandrel {

class Weapon;

/// One dot of an aim line.
class TrajectoryDot : public Component {
public:
    /// It grows and takes its colour, each in a time of its own.
    void Fade(Colour color, float colorDuration, float resultScale, float sizeDuration);
    void ResetDot();

private:
    EDITOR_FIELDS(TrajectoryDot, Component)
};

/// Shows where a shot will go while the player aims: a straight row of dots that grows out of the muzzle.
class Trajectory : public Component {
public:
    virtual void RemoveActiveTrajectory();

protected:
    void OnCreated() override;
    void OnFrame() override;
    virtual bool CanCreateTrajectory() const;

    Ref<Object> CreateTrajectory(Ref<Object> parent);
    void RemoveLine(Ref<Object> line);
    Ref<Weapon> GetWeapon() const { return weapon; }

private:
    Routine CreateTrajectoryRoutine(Ref<Object> line);

    Ref<TrajectoryDot> dotTemplate;
    Colour color;
    float initialDistance = 0, dotDistance = 0;
    float dotAmount = 0;
    float dotScale = 1;
    float fadeColorDuration = 0, fadeSizeDuration = 0;
    float buildupDelay = 0;
    float buildupMultiplier = 1;  // dots that come at once
    bool dontHideOnShotFired = false;
    EDITOR_FIELDS(Trajectory, Component, dotTemplate, color, initialDistance, dotDistance, dotAmount, dotScale,
                  fadeColorDuration, fadeSizeDuration, buildupDelay, buildupMultiplier, dontHideOnShotFired)

    Ref<Weapon> weapon;
    Ref<Object> activeTrajectory;
};

/// Several lines side by side, one for each shot.
class MultiTrajectory : public Trajectory {
public:
    int TrajectoryCount = 1;
    float AngleOffset = 10;  ///< degrees between two of them

    /// Of the shot with this number.
    Vec2 CalculateShotDirection(int index) const;
    void RemoveActiveTrajectory() override;

protected:
    void OnFrame() override;
    bool CanCreateTrajectory() const override;

private:
    EDITOR_FIELDS(MultiTrajectory, Trajectory)
    std::vector<Ref<Object>> activeTrajectories;
};

}  // namespace Zandrel
