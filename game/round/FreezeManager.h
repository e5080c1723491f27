#pragma once

#include "engine/Animator.h"
#include "engine/Particles.h"
#include "engine/Sprites.h"
#include "game/Zandrel.h"

namespace Zandrel {

class Box;

/// The ice over a box, until it cracks.
class FreezeEffect : public Component {
public:
    void StopFreezeEffect();

protected:
    void OnCreated() override;

private:
    void OnAnimationEnded() { Destroy(Ref<Object>(object)); }

    Ref<Particles> snowFlakesEffect;
    Ref<Animator> animator;
    Ref<Sprite> frozenEffectSpriteRenderer;
    EDITOR_FIELDS(FreezeEffect, Component, snowFlakesEffect, animator, frozenEffectSpriteRenderer)
    OPERATIONS(OnAnimationEnded)
};

/// Freezes all boxes in the air for a while: they nearly stand still, no others come, and the black ones are harmless.
class FreezeManager : public Singleton<FreezeManager> {
public:
    /// Puts a copy of the ice on every box. Does nothing while they are frozen already.
    void FreezeBoxes(Ref<Object> ice);
    void StopFreeze();
    bool IsActive() const { return freezeActive; }

protected:
    void OnCreated() override;

private:
    void OnBoxDestroyed(Ref<Box>);
    void FreezeEnded();

    float freezeDuration = 3;
    EDITOR_FIELDS(FreezeManager, Singleton<FreezeManager>, freezeDuration)

    bool freezeActive = false;
    std::vector<Ref<Object>> activeFreezeEffects;
};

}  // namespace Zandrel
