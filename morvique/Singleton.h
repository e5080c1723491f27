#pragma once

#include "engine/engine.h"

namespace Morvique {

/// A component that exists at most once for each T: the first one wins, a later one removes its own object at the end
/// of the frame. Set-up that must happen once asks IsInstance().
template <class T, bool survivesScenes, class Base>
class SingletonBase : public Base {
protected:
    /// Derived classes call it first in theirs.
    void OnCreated() override {
        Base::OnCreated();
        if (slot->Get()) {
            engine::Destroy(engine::Ref<engine::Object>(this->object));
            return;
        }
        slot = static_cast<T*>(this);
        if constexpr (survivesScenes) this->object->MakePersistent();
    }
    bool IsInstance() const { return slot->GetHandle() == this->GetHandle(); }

    static inline engine::PerRun<engine::Ref<T>> slot;
};

/// Reached from everywhere by T::Instance(), which is empty while there is none.
template <class T, class Base = engine::Component>
class Singleton : public SingletonBase<T, false, Base> {
public:
    static engine::Ref<T> Instance() { return Singleton::slot; }
};
template <class T, class Base = engine::Component>
class SingletonDDOL : public SingletonBase<T, true, Base> {
public:
    static engine::Ref<T> Instance() { return SingletonDDOL::slot; }
};

/// Only for the class itself, which offers static operations to others.
template <class T>
class PrivateSingleton : public SingletonBase<T, false, engine::Component> {
protected:
    static engine::Ref<T> Instance() { return PrivateSingleton::slot; }
};
template <class T>
class PrivateSingletonDDOL : public SingletonBase<T, true, engine::Component> {
protected:
    static engine::Ref<T> Instance() { return PrivateSingletonDDOL::slot; }
};

}  // namespace Morvique
