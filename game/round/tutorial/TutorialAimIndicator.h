#pragma once

#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Particles.h"
#include "game/round/tutorial/TutorialManager.h"

namespace Zandrel {

/// The ring around the finger that aims: it fills while one aims, and begins again when one lets go.
class TutorialAimIndicator : public Component {
public:
    Event<> onCompleted;  ///< aimed long enough

    /// For so many seconds of aiming. One that destroys itself goes once it is full.
    Ref<TutorialAimIndicator> Initialize(TutorialManager::TutorialState forState, float minAimTime, bool selfDestroy);
    void SetInputMode(TutorialManager::TutorialInputMode mode);
    bool Completed() const { return completed; }
    bool Destroying() const { return destroying; }
    /// Fades out and is gone.
    void DestroyAfterParticleCompleted();

protected:
    void OnFrame() override;

private:
    void Mirror();
    void StartIndicator();
    void ResetAimTouchIndicator();
    void FollowAim(Vec2 world);
    void AimCompleted();

    Ref<Image> fingerSymbol, aimIndicator, mouseRSybol;
    Ref<Label> fingerNumber;
    Ref<Sound> completedSoundEffect;
    Ref<Particles> particleEffect;
    Ref<Animator> animator;
    EDITOR_FIELDS(TutorialAimIndicator, Component, fingerSymbol, aimIndicator, fingerNumber, completedSoundEffect,
                  mouseRSybol, particleEffect, animator)
    SHOWN(completed)

    float minAimTime = 1;
    bool selfDestroy = false, completed = false, reset = true, destroying = false;
    Vec2 initialPosition;
    Tween emptying, returning;
};

}  // namespace Zandrel
