#pragma once

#include "game/foundation/InstancePool.h"

namespace Zandrel {

/// Copies of one template that come back by themselves: T takes a SetReturnToPoolAction and calls it once when it has
/// switched itself off. Those that are out when the pool goes are destroyed when they come back.
template <class T>
class SpawnPool {
public:
    SpawnPool(Ref<T> original, int capacity, int maxIdle) {
        auto create = [original] {
            Ref<T> fresh = Instantiate(original);
            fresh->object->SetActive(false);
            return fresh;
        };
        auto destroy = [](Ref<T> old) {
            if (old) Destroy(old->object);
        };
        pool = std::make_shared<InstancePool<T>>(create, nullptr, nullptr, destroy, capacity, maxIdle);
    }
    ~SpawnPool() { pool->Clear(); }
    SpawnPool(const SpawnPool&) = delete;
    SpawnPool& operator=(const SpawnPool&) = delete;

    /// Switched on at its place.
    Ref<T> Get(Vec2 position, float angle) {
        Ref<T> item = pool->Get();
        item->SetReturnToPoolAction([origin = std::weak_ptr(pool), item] {
            std::shared_ptr<InstancePool<T>> present = origin.lock();
            present ? present->Release(item) : Destroy(item->object);
        });
        item->object->SetPosition(position);
        item->object->SetAngle(angle);
        item->object->SetActive(true);
        return item;
    }

private:
    std::shared_ptr<InstancePool<T>> pool;
};

}  // namespace Zandrel
