#pragma once

#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

class Box;

/// How a strike looks and sounds.
class IStrikeBehaviour {
public:
    virtual ~IStrikeBehaviour() = default;
    /// An attack that still runs is dropped.
    virtual void ExecuteAttack(Ref<Box> target, std::function<void()> onComplete) = 0;
};

/// Jumps from box to box and strikes each of them, as long as it exists.
class TeleportingStrike : public Component {
public:
    /// With this one, or the next that comes.
    void Begin(Ref<Box> firstTarget);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void StrikeOrWait(Ref<Box> target);
    void OnAttackCompleted();
    void OnBoxDestroyed(Ref<Box> box);
    Routine WaitForBox();
    Ref<Box> NextTarget() const;

    Vec2 positionOffset;
    EDITOR_FIELDS(TeleportingStrike, Component, positionOffset)
    Ref<Box> currentTarget;  // while it is in the air
};

/// Slaps a few times.
class SlapStrike : public Component, public IStrikeBehaviour {
public:
    void ExecuteAttack(Ref<Box> target, std::function<void()> onComplete) override;

protected:
    void OnDeactivated() override { slaps.Kill(); }

private:
    float destroyDelay = 0;
    std::vector<Ref<Sound>> slapSounds;
    float slapSoundVolume = 0, slapSoundRepeatRate = 0;
    EDITOR_FIELDS(SlapStrike, Component, destroyDelay, slapSounds, slapSoundVolume, slapSoundRepeatRate)
    Tween slaps;
    Routine attackRoutine;
};

/// Swings back and strikes once.
class SwingStrike : public Component, public IStrikeBehaviour {
public:
    void ExecuteAttack(Ref<Box> target, std::function<void()> onComplete) override;

private:
    float buildupRotation = 0, buildupDuration = 0, endRotation = 0, endDuration = 0;
    Ref<Sound> strikeSound;
    float strikeSoundVolume = 0;
    EDITOR_FIELDS(SwingStrike, Component, buildupRotation, buildupDuration, endRotation, endDuration, strikeSound,
                  strikeSoundVolume)
};

}  // namespace Zandrel
