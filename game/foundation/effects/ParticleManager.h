#pragma once

#include "game/foundation/InstancePool.h"

namespace Zandrel {

class ParticleEffect;

/// Hands out particle effects and takes them back when they have burnt down.
class ParticleManager : public Singleton<ParticleManager> {
public:
    /// Plays the effect at a place of the world, below `parent` or the manager. An empty template plays nothing.
    Ref<ParticleEffect> InstantiateParticleEffect(Ref<ParticleEffect> effect, Vec2 position, Ref<Object> parent = {});
    /// Where the parent is, and on with it.
    Ref<ParticleEffect> InstantiateParticleEffect(Ref<ParticleEffect> effect, Ref<Object> parent);
    /// Ends it early, or at all if its lifetime is infinite.
    void ReleaseParticleEffect(Ref<ParticleEffect> effect);

private:
    using Pool = InstancePool<ParticleEffect>;
    std::shared_ptr<Pool> GetOrCreatePool(Ref<ParticleEffect> effect);
    EDITOR_FIELDS(ParticleManager, Singleton<ParticleManager>)

    std::unordered_map<Ref<ParticleEffect>, std::shared_ptr<Pool>> pools;           // by template
    std::unordered_map<Ref<ParticleEffect>, std::shared_ptr<Pool>> instanceToPool;  // those handed out
};

}  // namespace Zandrel
