#pragma once

#include <functional>

#include "engine/Object.h"

namespace engine {

/// Everything that lives: it creates, starts, steps and disposes objects in the promised order.
///
/// Creating runs OnCreated and OnActivated before the call returns, parents before children; OnStarted comes
/// later, so that the caller can fill the new object in between. Destroying takes effect at the end of the frame.
class World {
public:
    // --- creating
    static Ref<Object> Create(std::string name, Ref<Object> parent = {});
    /// A copy of a template or of a live object with its present values. Its parent is set before any hook runs;
    /// without a parent it stands at the top of the scene.
    static Ref<Object> Instantiate(Ref<Object> original, Ref<Object> parent = {});
    static Ref<Object> Instantiate(Ref<Object> original, Vec2 position, float angle = 0, Ref<Object> parent = {});

    // --- destroying: once is enough, again does nothing
    static void Destroy(Ref<Object> object);
    static void Destroy(Ref<Component> component);
    /// Leaves its parent at once, for those who count children in the next line.
    static void DestroyNow(Ref<Object> object);

    // --- looking around
    /// All of a class, base class or interface in the loaded scenes, in their order.
    template <class T>
    static std::vector<Ref<T>> FindAll(bool alsoInactive = false);
    template <class T>
    static Ref<T> Find(bool alsoInactive = false);
    static Ref<Component> Find(const Class& type);
    /// The top of the active scene: where objects without a parent stand.
    static Ref<Object> Top();
    static Ref<Object> PersistentTop();
    /// The tops of all that is loaded, the persistent one first.
    static const std::vector<Object*>& Tops();

    // --- the phases of a frame, called by the frame loop and by tests
    static void StartNew();
    static void RunFrameHooks();
    static void RunLateFrameHooks();
    static void RunPhysicsHooks();
    static void DisposeDestroyed();
    /// Calls a hook of every active component, such as OnAppPaused.
    static void Tell(const std::function<void(Component&)>& hook);
    /// Calls a hook of every active component of one object, such as OnCollided.
    static void Tell(Object& object, const std::function<void(Component&)>& hook);

    // --- for scenes
    /// Makes the finished tree of a scene live: creates its components in order, those of the `first` classes before
    /// all others.
    static void Enter(Object* top, const std::vector<const Class*>& first = {});
    /// Disposes a scene at once.
    static void Leave(Object* top);
    static void SetTop(Object* top);
    /// Destroys everything, also what is persistent.
    static void Clear();
    /// Copies a tree without making it live.
    static Object* Copy(Object& original);

private:
    friend class Object;
    friend class Component;
    static void Create(Component& component);
    static void Activate(Component& component);
    static void Deactivate(Component& component);
    static void Dispose(Object& object);
    static void Dispose(Component& component);
    static void Bury(Object* object);
    static void CreateEarly(Object& object, const Class& type);
    template <class Hook>
    static void Guard(Component& component, const char* hookName, Hook hook);
    static void Step(std::vector<Component*>& list, void (Component::*hook)(), const char* hookName);
};

/// World::Instantiate for a template that is known by one of its components: returns that of the copy.
template <class T, class... Where>
Ref<T> Instantiate(Ref<T> original, Where... where) {
    if constexpr (std::is_same_v<T, Object>) {
        return World::Instantiate(original, where...);
    } else {
        return World::Instantiate(Ref<Object>(original->object), where...)->template Find<T>();
    }
}
inline void Destroy(Ref<Object> object) { World::Destroy(object); }
template <class T>
    requires std::is_base_of_v<Component, T>
void Destroy(Ref<T> component) {
    World::Destroy(Ref<Component>(component));
}

// --- look-ups

template <class T>
Ref<T> FindOn(Object& object) {
    return object.Find<T>();
}

template <class T>
Ref<T> Object::Find() const {
    for (Component* component : components) {
        if (component->doomed) continue;
        if (T* found = dynamic_cast<T*>(component)) return found;
    }
    return {};
}

template <class T>
std::vector<Ref<T>> Object::FindAll() const {
    std::vector<Ref<T>> all;
    for (Component* component : components) {
        if (component->doomed) continue;
        if (T* found = dynamic_cast<T*>(component)) all.push_back(found);
    }
    return all;
}

template <class T>
Ref<T> Object::FindInParents() const {
    for (const Object* here = this; here; here = here->parent) {
        if (Ref<T> found = here->Find<T>()) return found;
    }
    return {};
}

template <class T>
Ref<T> Object::FindInChildren(bool alsoInactive) const {
    if (Ref<T> found = Find<T>()) return found;
    for (Object* child : children) {
        if (child->doomed || (!alsoInactive && !child->active)) continue;
        if (Ref<T> found = child->FindInChildren<T>(alsoInactive)) return found;
    }
    return {};
}

template <class T>
std::vector<Ref<T>> Object::FindAllInChildren(bool alsoInactive) const {
    std::vector<Ref<T>> all;
    ForTree(const_cast<Object&>(*this), [&](Object& here) {
        if (&here != this && (here.doomed || (!alsoInactive && !here.active))) return false;
        for (Ref<T> found : here.FindAll<T>()) all.push_back(found);
        return true;
    });
    return all;
}

template <class T>
Ref<T> Object::Add() {
    return Add(T::StaticClass()).template As<T>();
}

template <class T>
std::vector<Ref<T>> World::FindAll(bool alsoInactive) {
    std::vector<Ref<T>> all;
    for (Object* top : Tops()) {
        for (Ref<T> found : top->FindAllInChildren<T>(alsoInactive)) all.push_back(found);
    }
    return all;
}

template <class T>
Ref<T> World::Find(bool alsoInactive) {
    for (Object* top : Tops()) {
        if (Ref<T> found = top->FindInChildren<T>(alsoInactive)) return found;
    }
    return {};
}

}  // namespace engine
