#pragma once

#include <type_traits>
#include <utility>

namespace engine {

/// The list of all static values that a restart inside the process sets back.
class PerRunBase {
public:
    PerRunBase();
    virtual ~PerRunBase() = default;
    PerRunBase(const PerRunBase&) = delete;
    PerRunBase& operator=(const PerRunBase&) = delete;

    static void ResetAll();

protected:
    virtual void Reset() = 0;
};

/// A static value that belongs to one run of the game: `static inline PerRun<int> waves = 0;`
template <class T>
class PerRun final : public PerRunBase {
public:
    PerRun() = default;
    PerRun(T first) : value(first), first(std::move(first)) {}
    T& operator=(T next) { return value = std::move(next); }

    operator const T&() const { return value; }
    const T& Get() const { return value; }
    T& Get() { return value; }
    T* operator->() { return &value; }
    const T* operator->() const { return &value; }
    T& operator*() { return value; }
    explicit operator bool() const
        requires(!std::is_same_v<T, bool>)
    {
        return static_cast<bool>(value);
    }
    template <class U>
    T& operator+=(const U& more) {
        return value += more;
    }
    template <class U>
    T& operator-=(const U& less) {
        return value -= less;
    }
    T& operator++() { return ++value; }
    T& operator--() { return --value; }
    template <class U>
    bool operator==(const U& other) const {
        return value == other;
    }

private:
    void Reset() override { value = first; }

    T value{};
    T first{};
};

}  // namespace engine
