#include "engine/World.h"

#include "engine/Layout.h"
#include "engine/Routine.h"

namespace engine {
namespace {

struct State {
    std::vector<Object*> tops;  // the persistent one, then the scenes in the order in which they were loaded
    Object* top = nullptr;      // of the active scene
    std::vector<Ref<Component>> toStart;
    std::vector<Ref<Object>> doomedObjects;
    std::vector<Ref<Component>> doomedComponents;
    std::vector<Referable*> graves;  // disposed, but perhaps still in use further up the stack

    // Those that have the hook, in the order of their creation; null where one is gone.
    std::vector<Component*> frame, lateFrame, physicsStep;
    uint32_t phase = 1;
} world;

void Forget(std::vector<Component*>& list, Component* component) {
    std::replace(list.begin(), list.end(), component, static_cast<Component*>(nullptr));
}

}  // namespace

const std::vector<Object*>& World::Tops() {
    if (world.tops.empty()) Enter(new Object("persistent"));
    return world.tops;
}

Ref<Object> World::PersistentTop() { return Tops().front(); }

Ref<Object> World::Top() {
    if (!world.top) {
        Tops();  // the persistent one comes first
        world.top = new Object("scene");
        Enter(world.top);
    }
    return world.top;
}

void World::SetTop(Object* top) { world.top = top; }

Ref<Component> World::Find(const Class& type) {
    Ref<Component> found;
    for (Object* top : Tops()) {
        ForTree(*top, [&](Object& here) {
            if (found || here.doomed || !here.active) return false;
            found = here.Find(type);
            return true;
        });
    }
    return found;
}

// --- creating

Ref<Object> World::Create(std::string name, Ref<Object> parent) {
    auto* object = new Object(std::move(name));
    object->Attach(parent ? parent.Get() : Top().Get());
    object->UpdateActivity();
    return object;
}

Object* World::Copy(Object& original) {
    FieldCopier copier;
    std::vector<std::pair<const Component*, Component*>> pairs;

    auto copyTree = [&](auto& self, Object& from) -> Object* {
        auto* to = new Object(from.name);
        copier.copies[from.GetHandle()] = to;
        to->tag = from.tag;
        to->layer = from.layer;
        to->order = from.order;
        to->hasOrder = from.hasOrder;
        to->position = from.position;
        to->angle = from.angle;
        to->scale = from.scale;
        to->tint = from.tint;
        to->active = from.active;
        to->size = from.size;
        if (from.rectangle) to->rectangle = std::make_unique<Rectangle>(*from.rectangle);
        for (Component* component : from.components) {
            if (component->doomed) continue;
            auto* copy = static_cast<Component*>(component->GetClass().create());
            copy->object = to;
            copy->enabled = component->enabled;
            to->components.push_back(copy);
            copier.copies[component->GetHandle()] = copy;
            pairs.emplace_back(component, copy);
        }
        for (Object* child : from.children) {
            if (child->doomed) continue;
            Object* copy = self(self, *child);
            copy->parent = to;
            to->children.push_back(copy);
        }
        return to;
    };

    Object* copy = copyTree(copyTree, original);
    copy->original = original.isTemplate ? Ref<Object>(&original) : original.original;
    for (auto& [from, to] : pairs) {
        auto* source = reinterpret_cast<const char*>(static_cast<const Authored*>(from));
        auto* target = reinterpret_cast<char*>(static_cast<Authored*>(to));
        for (const Field& field : from->GetClass().Fields()) {
            field.type->copy(target + field.offset, source + field.offset, copier);
        }
    }
    return copy;
}

Ref<Object> World::Instantiate(Ref<Object> original, Ref<Object> parent) {
    Object* object = Copy(*original);
    object->Attach(parent ? parent.Get() : Top().Get());
    Layout::Changed(*object);
    object->UpdateActivity();
    return object;
}

Ref<Object> World::Instantiate(Ref<Object> original, Vec2 position, float angle, Ref<Object> parent) {
    Object* object = Copy(*original);
    object->Attach(parent ? parent.Get() : Top().Get());
    object->SetPosition(position);
    object->SetAngle(angle);
    object->UpdateActivity();
    return object;
}

void World::CreateEarly(Object& object, const Class& type) {
    if (!object.active) return;
    for (size_t i = 0; i < object.components.size(); i++) {
        Component& component = *object.components[i];
        if (component.created || !component.GetClass().DerivesFrom(type)) continue;
        // Everything above counts as active meanwhile, so that it can do all that others do in their first hooks.
        std::vector<Object*> raised;
        for (Object* here = &object; here && !here->activeInHierarchy; here = here->parent) raised.push_back(here);
        for (Object* here : raised) here->activeInHierarchy = true;
        Create(component);
        object.UpdateComponent(component);
        for (Object* here : raised) here->activeInHierarchy = false;
        if (object.IsPersistent()) object.UpdateActivity();
    }
    ForChildren(object, [&](Object& child) { CreateEarly(child, type); });
}

void World::Enter(Object* top, const std::vector<const Class*>& first) {
    top->isRoot = true;
    world.tops.push_back(top);
    for (const Class* type : first) {
        if (type) CreateEarly(*top, *type);
    }
    top->UpdateActivity();
}

// --- hooks

template <class Hook>
void World::Guard(Component& component, const char* hookName, Hook hook) {
    auto place = [&] {
        return std::string(component.GetClass().name) + "." + hookName + " of " + component.object->Path();
    };
    Log::Guard(place, hook);
}

void World::Create(Component& component) {
    component.created = true;
    unsigned hooks = component.GetClass().hooks;
    if (hooks & kFrameHook) world.frame.push_back(&component);
    if (hooks & kLateFrameHook) world.lateFrame.push_back(&component);
    if (hooks & kPhysicsHook) world.physicsStep.push_back(&component);
    Guard(component, "OnCreated", [&] { component.OnCreated(); });
}

void World::Activate(Component& component) {
    component.activated = true;
    component.activationPhase = world.phase;
    if (!component.started && !component.awaitsStart) {
        component.awaitsStart = true;
        world.toStart.push_back(&component);
    }
    Guard(component, "OnActivated", [&] { component.OnActivated(); });
}

void World::Deactivate(Component& component) {
    component.activated = false;
    Guard(component, "OnDeactivated", [&] { component.OnDeactivated(); });
}

void World::StartNew() {
    for (size_t i = 0; i < world.toStart.size(); i++) {
        Component* component = world.toStart[i].Get();
        if (!component) continue;
        component->awaitsStart = false;
        if (!component->activated || component->started || component->object->IsBeingDestroyed()) continue;
        Layout::UpdateAll();
        component->started = true;
        Guard(*component, "OnStarted", [&] { component->OnStarted(); });
    }
    world.toStart.clear();
}

void World::Step(std::vector<Component*>& list, void (Component::*hook)(), const char* hookName) {
    world.phase++;
    size_t count = list.size();
    for (size_t i = 0; i < count; i++) {
        Component* component = list[i];
        if (!component || !component->activated || !component->started || component->activationPhase == world.phase) {
            continue;
        }
        Guard(*component, hookName, [&] { (component->*hook)(); });
    }
    world.phase++;
}

void World::RunFrameHooks() { Step(world.frame, &Component::OnFrame, "OnFrame"); }
void World::RunLateFrameHooks() { Step(world.lateFrame, &Component::OnLateFrame, "OnLateFrame"); }
void World::RunPhysicsHooks() { Step(world.physicsStep, &Component::OnPhysicsStep, "OnPhysicsStep"); }

void World::Tell(const std::function<void(Component&)>& hook) {
    std::vector<Ref<Component>> all = FindAll<Component>();
    for (Ref<Component> component : all) {
        if (component && component->activated) Guard(*component, "a notice", [&] { hook(*component); });
    }
}

void World::Tell(Object& object, const std::function<void(Component&)>& hook) {
    for (size_t i = 0; i < object.components.size() && !object.IsBeingDestroyed(); i++) {
        Component& component = *object.components[i];
        if (component.activated && !component.doomed) Guard(component, "a notice", [&] { hook(component); });
    }
}

// --- destroying

void World::Destroy(Ref<Object> object) {
    if (!object || object->doomed || object->isTemplate) return;
    object->doomed = true;
    world.doomedObjects.push_back(object);
}

void World::Destroy(Ref<Component> component) {
    if (!component || component->doomed) return;
    component->doomed = true;
    world.doomedComponents.push_back(component);
}

void World::DestroyNow(Ref<Object> object) {
    if (!object) return;
    Destroy(object);
    object->SetParent(Top());  // until the end of the frame it stands elsewhere
}

void World::Dispose(Component& component) {
    Routine::StopAllOf(component);
    if (component.activated) Deactivate(component);
    if (component.created) Guard(component, "OnDisposed", [&] { component.OnDisposed(); });
    Routine::StopAllOf(component);
    unsigned hooks = component.GetClass().hooks;
    if (component.created) {
        if (hooks & kFrameHook) Forget(world.frame, &component);
        if (hooks & kLateFrameHook) Forget(world.lateFrame, &component);
        if (hooks & kPhysicsHook) Forget(world.physicsStep, &component);
    }
}

/// OnDeactivated runs over the whole tree, then OnDisposed, while all of it can still be read.
void World::Dispose(Object& object) {
    object.doomed = true;
    object.active = false;
    object.UpdateActivity();
    for (bool found = true; found;) {  // until no hook brings another one here
        found = false;
        ForTree(object, [&found](Object& here) {
            if (std::exchange(here.disposed, true)) return true;
            found = true;
            for (size_t i = 0; i < here.components.size(); i++) Dispose(*here.components[i]);
            return true;
        });
    }
    object.Detach();
    Bury(&object);
}

void World::Bury(Object* object) {
    ForTree(*object, [](Object& here) {
        for (Component* component : here.components) component->Retire();
        here.Retire();
        return true;
    });
    world.graves.push_back(object);
}

void World::DisposeDestroyed() {
    while (!world.doomedComponents.empty() || !world.doomedObjects.empty()) {
        std::vector<Ref<Component>> components = std::exchange(world.doomedComponents, {});
        for (Ref<Component> doomed : components) {
            if (!doomed || doomed->object->IsBeingDestroyed()) continue;
            Dispose(*doomed);
            std::erase(doomed->object->components, doomed.Get());
            world.graves.push_back(doomed.Get());
            doomed->Retire();
        }
        std::vector<Ref<Object>> objects = std::exchange(world.doomedObjects, {});
        for (Ref<Object> doomed : objects) {
            if (doomed) Dispose(*doomed);
        }
    }
    for (std::vector<Component*>* list : {&world.frame, &world.lateFrame, &world.physicsStep}) {
        std::erase(*list, nullptr);
    }
    for (Referable* grave : world.graves) delete grave;
    world.graves.clear();
}

void World::Leave(Object* top) {
    Dispose(*top);
    std::erase(world.tops, top);
    if (world.top == top) world.top = nullptr;
    DisposeDestroyed();
}

void World::Clear() {
    // Disposing may create new things, even a new scene, so this goes on until nothing is left.
    while (!world.tops.empty()) Leave(world.tops.back());
    world.toStart.clear();
}

}  // namespace engine
