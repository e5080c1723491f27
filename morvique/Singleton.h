#pragma once

#include "engine/engine.h"

namespace Morvique {

/// A component that exists at most once for each T: the first one wins, a later one removes its own object at the end
/// of the frame. Set-up that must happen once asks IsInstance().
template <class T, bool survivesScenes>
class SingletonBase : public engine::Component {
protected:
    /// Derived classes call it first in theirs.
    void OnCreated() override {
        if (slot->Get()) {
            engine::Destroy(engine::Ref<engine::Object>(object));
            return;
        }
        slot = static_cast<T*>(this);
        if constexpr (survivesScenes) object->MakePersistent();
    }
    bool IsInstance() const { return slot->GetHandle() == GetHandle(); }

    static inline engine::PerRun<engine::Ref<T>> slot;
};

/// Reached from everywhere by T::Instance(), which is empty while there is none.
template <class T>
class Singleton : public SingletonBase<T, false> {
public:
    static engine::Ref<T> Instance() { return Singleton::slot; }
};
template <class T>
class SingletonDDOL : public SingletonBase<T, true> {
public:
    static engine::Ref<T> Instance() { return SingletonDDOL::slot; }
};

/// Only for the class itself, which offers static operations to others.
template <class T>
class PrivateSingleton : public SingletonBase<T, false> {
protected:
    static engine::Ref<T> Instance() { return PrivateSingleton::slot; }
};
template <class T>
class PrivateSingletonDDOL : public SingletonBase<T, true> {
protected:
    static engine::Ref<T> Instance() { return PrivateSingletonDDOL::slot; }
};

}  // namespace Morvique
