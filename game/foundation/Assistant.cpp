#include "game/foundation/Assistant.h"

namespace Zandrel {

COMPONENT(Assistant);

void Assistant::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Scenes::onUnloaded.Add(this, &Assistant::OnSceneUnloaded);
}

bool Assistant::GetRandomBool(float percent) {
    return percent > 0 && Random::Percent(percent);
}

int Assistant::NiceRounding(float value) {
    int tens = static_cast<int>(value / 10);
    if (std::fmod(value, 10.0f) >= 5) tens++;
    return tens * 10;
}

void Assistant::SetParticleColor(Ref<Particles> particles, Colour colour) {
    particles->colours = {colour.WithAlpha(particles->colours.front().a)};
}

void Assistant::SetParticleColor(Ref<Particles> particles, Colour from, Colour to) {
    float alpha = particles->colours.front().a;
    particles->colours = {from.WithAlpha(alpha), to.WithAlpha(alpha)};
}

}  // namespace Zandrel
