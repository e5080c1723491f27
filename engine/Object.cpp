#include "engine/Object.h"

#include "engine/Layout.h"
#include "engine/Routine.h"

namespace engine {

Object::~Object() {
    for (Component* component : components) delete component;
    for (Object* child : children) delete child;
}

std::string Object::Path() const { return parent && !parent->isRoot ? parent->Path() + "/" + name : name; }

// --- the tree

void Object::Detach() {
    if (parent) std::erase(parent->children, this);
    if (parent && rectangle) Layout::Changed(*parent);  // the others close up
    parent = nullptr;
}

void Object::Attach(Object* newParent, int index) {
    parent = newParent;
    auto& siblings = newParent->children;
    bool inside = index >= 0 && index < static_cast<int>(siblings.size());
    siblings.insert(inside ? siblings.begin() + index : siblings.end(), this);
}

void Object::SetParent(Ref<Object> newParent, Keep keep) {
    Object* target = newParent ? newParent.Get() : World::Top().Get();
    if (target == parent || isRoot || disposed) return;
    for (const Object* above = target; above; above = above->parent) {
        if (above == this) throw ProgramError("an object can't hang below itself: " + Path());
    }
    Affine place = ToWorld();
    Vec2 worldScale{place.x.Length(), place.y.Length()};
    Detach();
    Attach(target);
    Moved();
    if (keep == Keep::World) {
        SetPosition(place.origin);
        SetAngle(place.x.Angle());
        // The scale as seen along its own axes; a mirrored parent keeps its mirror.
        Affine now = ToWorld();
        Vec2 seen{now.x.Length(), now.y.Length()};
        SetScale({seen.x > 0 ? scale.x * worldScale.x / seen.x : scale.x,
                  seen.y > 0 ? scale.y * worldScale.y / seen.y : scale.y});
        if (rectangle) Layout::KeepPlace(*this);
    }
    Layout::Changed(*this);
    UpdateActivity();
}

Ref<Object> Object::FindChild(std::string_view pathBelow) const {
    size_t slash = pathBelow.find('/');
    std::string_view first = pathBelow.substr(0, slash);
    for (Object* child : children) {
        if (child->doomed || child->name != first) continue;
        return slash == std::string_view::npos ? Ref<Object>(child) : child->FindChild(pathBelow.substr(slash + 1));
    }
    return {};
}

int Object::SiblingIndex() const {
    if (!parent) return 0;
    auto& siblings = parent->children;
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    if (!parent) return;
    Object* above = parent;
    Detach();
    Attach(above, index);
    Layout::Changed(*this);
}

bool Object::IsBeingDestroyed() const {
    for (const Object* here = this; here; here = here->parent) {
        if (here->doomed) return true;
    }
    return false;
}

bool Object::IsPersistent() const {
    const Object* top = this;
    while (top->parent) top = top->parent;
    return top == World::PersistentTop().Get();
}

void Object::MakePersistent() {
    if (!IsPersistent()) SetParent(World::PersistentTop());
}

// --- its place

const Affine& Object::ToWorld() const {
    if (!placed) {
        toWorld = poses ? PosedPlace() : Affine::Place(position, angle, scale);
        if (parent) toWorld = parent->ToWorld() * toWorld;
        placed = true;
    }
    return toWorld;
}

void Object::Moved() {
    if (!placed) return;  // then nothing below is either
    placed = false;
    for (Object* child : children) child->Moved();
}

void Object::SetLocalPosition(Vec2 local) {
    if (local == position) return;
    if (rectangle) rectangle->position += local - position;
    position = local;
    Moved();
}

void Object::SetPosition(Vec2 world) {
    Vec2 local = parent ? parent->ToWorld().Inverse() * world : world;
    SetLocalPosition(poses ? local - (PosedPlace().origin - position) : local);
}

void Object::SetLocalAngle(float degrees) {
    if (degrees == angle) return;
    angle = degrees;
    Moved();
}

void Object::SetAngle(float world) {
    Vec2 direction = Vec2::FromAngle(world);
    if (parent) direction = parent->ToWorld().Inverse().Direction(direction);
    float local = (scale.x < 0 ? -direction : direction).Angle();
    if (poses) {
        for (const Pose& pose : *poses) local -= pose.angle;
    }
    SetLocalAngle(local);
}

void Object::SetScale(Vec2 local) {
    if (local == scale) return;
    scale = local;
    Moved();
}

void Object::SetOrder(int newOrder) {
    order = newOrder;
    hasOrder = true;
}

// --- its poses

const Pose& Object::GetPose(PosedBy who) const {
    static const Pose none;
    return poses ? (*poses)[static_cast<size_t>(who)] : none;
}

void Object::SetPose(PosedBy who, const Pose& pose) {
    if (pose == GetPose(who)) return;
    if (!poses) poses = std::make_unique<Poses>();
    (*poses)[static_cast<size_t>(who)] = pose;
    Moved();
}

Affine Object::PosedPlace() const {
    Vec2 place = position, size = scale;
    float turned = angle;
    for (const Pose& pose : *poses) {
        place += pose.place;
        turned += pose.angle;
        size = size * pose.scale;
    }
    return Affine::Place(place, turned, size);
}

Colour Object::PosedTint() const {
    if (!poses) return tint;
    Colour seen = tint;
    for (const Pose& pose : *poses) seen = seen * pose.colour;
    return seen;
}

// --- its rectangle

const Rectangle& Object::GetRectangle() const {
    if (!rectangle) throw ProgramError(Path() + " has no place on a screen");
    return *rectangle;
}

void Object::SetRectangle(const Rectangle& place) {
    if (rectangle) {
        *rectangle = place;
    } else {
        rectangle = std::make_unique<Rectangle>(place);
    }
    Layout::Changed(*this);
}

void Object::SetAnchoredPosition(Vec2 place) {
    Vec2 step = place - GetRectangle().position;
    SetLocalPosition(position + step);
}

void Object::SetSize(Vec2 newSize) {
    Rectangle place = GetRectangle();
    Vec2 stretched = place.anchorMax - place.anchorMin;
    if (stretched != Vec2{}) Layout::UpdateAll();
    place.size = newSize - stretched * (parent ? parent->size : Vec2{});
    SetRectangle(place);
    Layout::UpdateAll();
}

// --- activity

void Object::SetActive(bool on) {
    if (on == active) return;
    active = on;
    UpdateActivity();
    Layout::Changed(*this);
}

void Object::UpdateActivity() {
    bool now = active && !isTemplate && (isRoot || (parent && parent->activeInHierarchy));
    if (now == activeInHierarchy || (now && doomed)) return;
    activeInHierarchy = now;
    if (now) CreateComponents();
    for (size_t i = 0; i < components.size() && activeInHierarchy == now; i++) UpdateComponent(*components[i]);
    ForChildren(*this, [&](Object& child) {
        if (activeInHierarchy == now) child.UpdateActivity();
    });
}

void Object::CreateComponents() {
    for (size_t i = 0; i < components.size() && activeInHierarchy; i++) {
        if (!components[i]->created) World::Create(*components[i]);
    }
}

void Object::UpdateComponent(Component& component) {
    bool on = activeInHierarchy && component.enabled && component.created && !component.doomed;
    if (on && !component.activated) World::Activate(component);
    if (!on && component.activated) World::Deactivate(component);
    if (!activeInHierarchy) Routine::StopAllOf(component);
}

Ref<Component> Object::Find(const Class& type) const {
    for (Component* component : components) {
        if (!component->doomed && component->GetClass().DerivesFrom(type)) return component;
    }
    return {};
}

Ref<Component> Object::Add(const Class& type) {
    if (!type.create) throw ProgramError("a " + std::string(type.name) + " can't be created by itself");
    auto* component = dynamic_cast<Component*>(type.create());
    component->object = this;
    components.push_back(component);
    if (activeInHierarchy) {
        World::Create(*component);
        UpdateComponent(*component);
    }
    return component;
}

void Component::SetEnabled(bool on) {
    if (on == enabled) return;
    enabled = on;
    if (object) object->UpdateComponent(*this);
}

}  // namespace engine
