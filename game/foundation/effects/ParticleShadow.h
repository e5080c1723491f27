#pragma once

#include "game/foundation/effects/ParticleEffect.h"

namespace Zandrel {

/// The shadow of a particle effect: each system once more in black, with the same seed, so that every particle has its
/// own.
class ParticleShadow : public Component {
protected:
    void OnStarted() override;
    void OnActivated() override { PlaceShadows(); }
    void OnFrame() override;

private:
    void PlaceShadows();
    void OnPlay();
    void OnStop();

    float alphaMultiplier = 1, offsetMultiplier = 1;
    bool updatePosition = false;
    EDITOR_FIELDS(ParticleShadow, Component, alphaMultiplier, offsetMultiplier, updatePosition)

    Ref<ParticleEffect> particleEffect;
    Ref<Object> shadowContainer;
    std::vector<Ref<Particles>> shadows;  // as many as the effect has systems, in their order
};

}  // namespace Zandrel
