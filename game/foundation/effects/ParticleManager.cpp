#include "game/foundation/effects/ParticleManager.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleEffect.h"

namespace Zandrel {

COMPONENT(ParticleManager);

namespace {
constexpr int kCapacity = 4, kMaxIdle = 64;
constexpr float kIdleSeconds = 30, kPruneInterval = 20;
}  // namespace

Ref<ParticleEffect> ParticleManager::InstantiateParticleEffect(Ref<ParticleEffect> effect, Vec2 position,
                                                               Ref<Object> parent) {
    if (!effect) return {};
    if (!parent) parent = object;
    if (!effect->Poolable()) {
        Ref<ParticleEffect> single = Instantiate(effect, position, 0, parent);
        single->PlayParticles();
        return single;
    }
    std::shared_ptr<Pool> pool = GetOrCreatePool(effect);
    Ref<ParticleEffect> instance = pool->Get();
    instanceToPool[instance] = pool;
    instance->object->SetParent(parent);
    instance->object->SetPosition(position);
    instance->object->SetAngle(0);
    instance->object->SetActive(true);
    instance->PlayParticles();
    if (!instance->InfiniteLifetime()) {
        instance->lifetimeRoutine = ExtensionMethods::CallAfterDelay(
            this, [this, instance] { ReleaseParticleEffect(instance); }, instance->GetLifetime());
    }
    return instance;
}

Ref<ParticleEffect> ParticleManager::InstantiateParticleEffect(Ref<ParticleEffect> effect, Ref<Object> parent) {
    return InstantiateParticleEffect(effect, parent->Position(), parent);
}

void ParticleManager::ReleaseParticleEffect(Ref<ParticleEffect> effect) {
    if (!effect) return;
    effect->lifetimeRoutine.Stop();
    auto found = instanceToPool.find(effect);
    if (found == instanceToPool.end()) return Destroy(effect->object);
    std::shared_ptr<Pool> pool = found->second;
    instanceToPool.erase(found);
    pool->Release(effect);
}

std::shared_ptr<ParticleManager::Pool> ParticleManager::GetOrCreatePool(Ref<ParticleEffect> effect) {
    std::shared_ptr<Pool>& pool = pools[effect];
    if (pool) return pool;
    pool = std::make_shared<Pool>(
        [this, effect] {
            Ref<ParticleEffect> instance = Instantiate(effect, Ref<Object>(object));
            instance->object->SetActive(false);
            return instance;
        },
        nullptr,
        [this](Ref<ParticleEffect> instance) {
            instance->ResetEffect();
            instance->object->SetActive(false);
            instance->object->SetParent(object);  // what it stood on may go
        },
        [this](Ref<ParticleEffect> instance) {
            instanceToPool.erase(instance);
            if (instance) Destroy(instance->object);
        },
        kCapacity, kMaxIdle, kIdleSeconds);
    pool->StartPruning(this, kPruneInterval);
    return pool;
}

}  // namespace Zandrel
