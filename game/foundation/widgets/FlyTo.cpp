#include "game/foundation/widgets/FlyTo.h"

namespace Zandrel {

void FlyTo(Component* owner, Ref<Object> attractorTemplate, Ref<Particles> particles, Ref<Object> target,
           std::function<void()> arrived) {
    constexpr float kLongestFlight = 5;
    Ref<ParticleAttractor> attractor = Instantiate(attractorTemplate, target)->Find<ParticleAttractor>();
    attractor->particles = particles;
    auto arriveOnce = [isThere = std::make_shared<bool>(false), arrived = std::move(arrived)] {
        if (!std::exchange(*isThere, true)) arrived();
    };
    attractor->onAttracted.Add(For(owner, arriveOnce));
    After(owner, kLongestFlight, arriveOnce);
    After(attractor.Get(), particles->LongestLife() + 1, [attractor] { Destroy(Ref<Object>(attractor->object)); });
    particles->Play();
}

}  // namespace Zandrel
