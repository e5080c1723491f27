#include "engine/Particles.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Lets several particle effects, such as one and its shadow, fly alike; each object in its own way.
class ParticleSeedHelper : public Component {
protected:
    void OnCreated() override {
        auto seed = static_cast<uint32_t>(Random::Int(1, std::numeric_limits<int>::max()));
        for (Ref<Particles> each : reseed_particles) {
            each->seed = seed;
            each->Play();
        }
    }

private:
    std::vector<Ref<Particles>> reseed_particles;
    EDITOR_FIELDS(ParticleSeedHelper, Component, reseed_particles)
};
COMPONENT(ParticleSeedHelper);

}  // namespace Zandrel
