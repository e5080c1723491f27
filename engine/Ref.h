#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <vector>

#include "engine/Log.h"

namespace engine {

/// Names one thing for ever: its slot is used again, but with another generation.
struct Handle {
    uint32_t slot = 0, generation = 0;

    bool operator==(const Handle&) const = default;
    bool Alive() const { return generation != 0 && generations[slot] == generation; }

    static inline std::vector<uint32_t> generations{0};  ///< of every slot, 0 while nothing is in it
};

/// What a Ref can point to: objects, components and data assets.
class Referable {
public:
    Referable();
    virtual ~Referable();
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    Handle GetHandle() const { return handle; }

protected:
    /// From now on every reference reads as empty.
    void Retire();

private:
    Handle handle;
};

/// A reference that knows when its target is gone: then it reads as empty, but still equals its copies.
/// Ask `if (ref)` where the target may be missing; `->` on an empty one throws.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* to) : target(to) {
        if (!to) return;
        if constexpr (std::is_base_of_v<Referable, T>) {
            handle = to->GetHandle();
        } else {  // an interface of a component
            handle = dynamic_cast<const Referable&>(*to).GetHandle();
        }
    }
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : target(other.target), handle(other.handle) {}

    explicit operator bool() const { return handle.Alive(); }
    /// The target, or null when it is gone. Not to be kept beyond the call it came in.
    T* Get() const { return handle.Alive() ? target : nullptr; }
    T* operator->() const {
        if (!handle.Alive()) Missing();
        return target;
    }
    T& operator*() const { return *operator->(); }

    /// The same target as another of its classes or interfaces; empty if it isn't one.
    template <class U>
    Ref<U> As() const {
        return Ref<U>(dynamic_cast<U*>(Get()));
    }

    Handle GetHandle() const { return handle; }
    template <class U>
    bool operator==(const Ref<U>& other) const {
        return handle == other.GetHandle();
    }
    bool operator==(std::nullptr_t) const = delete;  // ask `if (ref)`

private:
    [[noreturn]] static void Missing() { throw ProgramError(std::string("nothing there in ") + __PRETTY_FUNCTION__); }

    T* target = nullptr;
    Handle handle;

    template <class U>
    friend class Ref;
};

}  // namespace engine

template <>
struct std::hash<engine::Handle> {
    size_t operator()(engine::Handle h) const noexcept {
        return std::hash<uint64_t>()(static_cast<uint64_t>(h.generation) << 32 | h.slot);
    }
};
template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const noexcept { return std::hash<engine::Handle>()(ref.GetHandle()); }
};
