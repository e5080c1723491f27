#pragma once

#include <unordered_map>

#include "game/Zandrel.h"

namespace Zandrel {

/// Keeps objects for reuse, the one that came back last first. It creates, shows, hides and destroys nothing itself:
/// its owner gives it the four functions for that.
template <class T>
class InstancePool {
public:
    using Item = Ref<T>;

    InstancePool(std::function<Item()> createFunc, std::function<void(Item)> onGet, std::function<void(Item)> onRelease,
                 std::function<void(Item)> onDestroyItem, int defaultCapacity, int maxSize, float idleTimeout = 0)
        : createFunc(std::move(createFunc)),
          onGet(std::move(onGet)),
          onRelease(std::move(onRelease)),
          onDestroyItem(std::move(onDestroyItem)),
          maxSize(static_cast<size_t>(std::max(0, maxSize))),
          idleTimeout(idleTimeout) {
        parked.reserve(static_cast<size_t>(std::max(1, defaultCapacity)));
    }

    /// A parked item or a new one; empty if none could be made.
    Item Get() {
        Item item;
        while (!item && !parked.empty()) {
            item = parked.back().item;
            parked.pop_back();
            if (!item) GiveUp(item);
        }
        if (!item) item = createFunc();
        if (!item) {
            Log::Error("InstancePool createFunc returned a missing item.");
            return {};
        }
        active[item] = true;
        if (onGet) onGet(item);
        return item;
    }

    /// Parks an item that came from here; twice in a row is an error.
    void Release(Item item) {
        if (item.GetHandle() == Handle()) return;
        auto found = active.find(item);
        if (found == active.end()) return;
        if (!found->second) throw ProgramError("Trying to release an item that is already in the pool.");
        found->second = false;
        if (item && onRelease) onRelease(item);
        if (!item) {
            active.erase(item);
        } else if (parked.size() >= maxSize) {
            GiveUp(item);
        } else {
            parked.push_back({item, Clock::Now()});
        }
    }

    /// Destroys what is parked. What is handed out may still come back.
    void Clear() {
        while (!parked.empty()) {
            Item item = parked.back().item;
            parked.pop_back();
            GiveUp(item);
        }
    }

    /// From now on, items that idled longer than the time-out are destroyed, as long as the host is active.
    void StartPruning(Component* host, float checkInterval) {
        if (idleTimeout <= 0 || std::exchange(prunes, true)) return;
        PruneLater(host, checkInterval);
    }

private:
    struct Parked {
        Item item;
        double since;
    };

    void PruneLater(Component* host, float checkInterval) {
        After(host, checkInterval, [this, host, checkInterval, alive = std::weak_ptr<bool>(alive)] {
            if (alive.expired()) return;
            Prune();
            PruneLater(host, checkInterval);
        });
    }
    void Prune() {
        double latest = Clock::Now() - static_cast<double>(idleTimeout);
        std::vector<Parked> idle;
        std::copy_if(parked.begin(), parked.end(), std::back_inserter(idle), [&](auto& p) { return p.since < latest; });
        std::erase_if(parked, [&](auto& p) { return p.since < latest; });
        for (const Parked& each : idle) GiveUp(each.item);
    }
    void GiveUp(Item item) {
        active.erase(item);
        if (onDestroyItem) onDestroyItem(item);
    }

    std::function<Item()> createFunc;
    std::function<void(Item)> onGet, onRelease, onDestroyItem;
    size_t maxSize;
    float idleTimeout;
    std::vector<Parked> parked;
    std::unordered_map<Item, bool> active;  // all that belong to the pool: true while they are handed out
    bool prunes = false;
    std::shared_ptr<bool> alive = std::make_shared<bool>(true);  // ends the pruning with the pool
};

}  // namespace Zandrel
