#include "game/foundation/effects/DropshadowSettings.h"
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
COMPONENT(ParticleShadow);

void ParticleShadow::OnStarted() {
    particleEffect = object->Find<ParticleEffect>();
    shadowContainer = World::Create("Shadow Container", object);
    shadowContainer->SetLayer(DropshadowSettings::Layer);
    for (Ref<Particles> system : particleEffect->ParticleSystems()) {
        Ref<Object> place = World::Create(system->object->Name(), shadowContainer);
        place->SetPosition(system->object->Position());
        place->SetAngle(system->object->Angle());
        Ref<Particles> shadow = place->Add<Particles>();
        static_cast<ParticleSettings&>(*shadow) = *system;
        float alpha = system->colours.empty() ? 1 : system->colours.front().a;
        shadow->colours = {DropshadowSettings::Black.WithAlpha(alphaMultiplier * alpha / 2)};
        shadows.push_back(shadow);
    }
    PlaceShadows();
    if (particleEffect->IsPlaying()) OnPlay();
    particleEffect->onPlayParticles.Add(this, &ParticleShadow::OnPlay);
    particleEffect->onStopParticles.Add(this, &ParticleShadow::OnStop);
}

void ParticleShadow::PlaceShadows() {
    if (shadowContainer)
        shadowContainer->SetPosition(object->Position() + DropshadowSettings::OFFSET * (2 * offsetMultiplier));
}

void ParticleShadow::OnFrame() {
    if (updatePosition) PlaceShadows();
}

void ParticleShadow::OnPlay() {
    PlaceShadows();
    for (size_t i = 0; i < shadows.size(); i++) {
        const Particles& source = *particleEffect->ParticleSystems()[i];
        shadows[i]->StopEmitting();
        shadows[i]->Clear();
        shadows[i]->seed = source.seed;
        shadows[i]->startAngle = source.startAngle;
        shadows[i]->speed = source.speed;
        shadows[i]->sizeFactor = source.sizeFactor;
        shadows[i]->Play();
    }
}

void ParticleShadow::OnStop() {
    for (Ref<Particles> shadow : shadows) {
        shadow->StopEmitting();
        shadow->Clear();
    }
}

}  // namespace Zandrel
