#include "game/foundation/effects/ParticleEffect.h"

#include "engine/Sprites.h"

namespace Zandrel {

COMPONENT(ParticleEffect);
COMPONENT(RadiusExplosion);
COMPONENT(AdaptParticleRotation);

void ParticleEffect::OnCreated() {
    for (Ref<Particles> system : particleSystems) {
        system->play = false;
        defaultStartRotations.push_back(system->startAngle);
    }
}

void ParticleEffect::PlayParticles() {
    isPlaying = true;
    for (Ref<Particles> system : particleSystems) system->Play();
    onPlayParticles.Raise();
}

void ParticleEffect::StopParticles() {
    isPlaying = false;
    for (Ref<Particles> system : particleSystems) system->StopEmitting();
    onStopParticles.Raise();
}

void ParticleEffect::ClearParticles() {
    for (Ref<Particles> system : particleSystems) system->Clear();
}

void ParticleEffect::RestartParticles() {
    StopParticles();
    ClearParticles();
    PlayParticles();
}

float ParticleEffect::GetLifetime() {
    if (longestLifetime < 0) {
        longestLifetime = 0;
        for (Ref<Particles> system : particleSystems)
            longestLifetime = std::max(longestLifetime, system->LongestLife());
    }
    return longestLifetime;
}

void ParticleEffect::ResetEffect() {
    StopParticles();
    ClearParticles();
    lifetimeRoutine = {};
    longestLifetime = -1;
    for (size_t i = 0; i < defaultStartRotations.size(); i++) particleSystems[i]->startAngle = defaultStartRotations[i];
}

void ParticleEffect::StretchToBeam(float length, float widthFactor) {
    for (Ref<Particles> system : particleSystems) {
        if (system->speed.max > 0 || system->pictures.empty()) continue;
        const Picture& picture = *system->pictures.front();
        system->sizeFactor = {length / (Sprite::ScaleOf(picture) * picture.canvas.x), widthFactor};
        system->object->SetLocalPosition({length / 2, system->object->LocalPosition().y});
    }
}

void ParticleEffect::SetParticlesStartRotation(float angle) {
    for (Ref<Particles> system : particleSystems) system->startAngle = -angle;
}

void RadiusExplosion::SetRadius(float radius) {
    radiusEffect->size = {2 * radius, 2 * radius};
    if (IsPlaying()) RestartParticles();
}

void AdaptParticleRotation::OnCreated() { particles = object->Find<Particles>(); }

void AdaptParticleRotation::OnFrame() {
    if (particles && adaptTransform && particles->IsPlaying()) particles->startAngle = -adaptTransform->Angle();
}

}  // namespace Zandrel
