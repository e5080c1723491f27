#include "engine/TreeBuilder.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ContentFaults.h"
#include "engine/Scenes.h"
#include "engine/World.h"

namespace engine {
namespace {

enum class Anchor { TL, T, TR, L, C, R, BL, B, BR };
ENUM_NAMES(Anchor, TL, T, TR, L, C, R, BL, B, BR)

/// One of those that scenes/index lists.
struct LayerName {
    std::string name;
    void Read(const Value& value, FieldReader& reader) {
        const std::vector<std::string>& known = Scenes::Layers();
        if (std::find(known.begin(), known.end(), value.String()) == known.end()) {
            return reader.Fail(value, fmt::format("one of {}", fmt::join(known, ", ")));
        }
        name = value.String();
    }
};

/// A place on a screen as it is written: in screen units with y down.
struct Place {
    Anchor anchor = Anchor::C;   // a point of the parent and the same of the object
    Vec2 at;                     // from the one to the other
    Vec2 size;                   // 0 or less: the parent's less that much
    std::vector<float> stretch;  // left, top, right and bottom margins instead
    bool free = false;
    RECORD_FIELDS(Place, anchor, at, size, stretch, free)

    Rectangle ToRectangle() const {
        if (stretch.size() == 4) {
            float left = stretch[0], top = stretch[1], right = stretch[2], bottom = stretch[3];
            Vec2 middle = Vec2{left - right, bottom - top} * 0.5f;
            return {{0, 0}, {1, 1}, {0.5f, 0.5f}, middle, {-left - right, -top - bottom}, free};
        }
        Vec2 point{0.5f * static_cast<float>(static_cast<int>(anchor) % 3),
                   1 - 0.5f * static_cast<float>(static_cast<int>(anchor) / 3)};
        Vec2 from{size.x > 0 ? point.x : 0, size.y > 0 ? point.y : 0};
        Vec2 to{size.x > 0 ? point.x : 1, size.y > 0 ? point.y : 1};
        return {from, to, point, {at.x, -at.y}, size, free};
    }
};

/// A template's top stands on a screen if it shows something there or holds what has a place there.
bool IsForScreens(const Blueprint& top) {
    auto hasPlace = [](const Blueprint* part) { return part->entries.Has("place") && !part->entries.Has("canvas"); };
    return top.entries.Has("image") || std::any_of(top.children.begin(), top.children.end(), hasPlace);
}

}  // namespace

Object* TreeBuilder::Make(bool asTemplate) { return Make(*top, nullptr, asTemplate); }

Object* TreeBuilder::Make(Blueprint& blueprint, Object* parent, bool asTemplate) {
    auto* object = new Object(blueprint.name);
    blueprint.made = object;
    object->isTemplate = asTemplate;
    if (parent) object->Attach(parent);
    reader.place = {blueprint.name};
    ReadWords(*object, blueprint);
    bool onScreen = parent ? parent->HasRectangle() : IsForScreens(blueprint);
    if (onScreen || blueprint.entries.Has("place") || blueprint.entries.Has("canvas")) ReadPlace(*object, blueprint);
    AddComponents(*object, blueprint);
    for (Blueprint* child : blueprint.children) Make(*child, object, asTemplate);
    if (object->HasRectangle()) {
        std::stable_sort(object->children.begin(), object->children.end(),
                         [](const Object* a, const Object* b) { return a->order < b->order; });
    }
    return object;
}

void TreeBuilder::ReadWords(Object& object, const Blueprint& blueprint) {
    const Layered& entries = blueprint.entries;
    bool survives = false;
    reader.Read("persistent", survives, entries);
    if (survives) persistent.push_back(&object);
    reader.Read("active", object.active, entries);
    reader.Read("tag", object.tag, entries);
    LayerName layer;
    reader.Read("layer", layer, entries);
    object.layer = layer.name;
    reader.Read("order", object.order, entries);
    object.hasOrder = entries.Has("order");
    reader.Read("at", object.position, entries);
    reader.Read("angle", object.angle, entries);
    reader.Read("scale", object.scale, entries);
}

void TreeBuilder::ReadPlace(Object& object, const Blueprint& blueprint) {
    Place place;
    reader.Read("place", place, blueprint.entries);
    object.rectangle = std::make_unique<Rectangle>(place.ToRectangle());
}

/// Whoever misspells the name of a component that the template has gets another one beside it. Two on purpose are of
/// the same class, and say so.
void TreeBuilder::ReportDoubled(const Object& object, const Class& type, const Layered& record) {
    for (const Component* known : object.components) {
        const Class& other = known->GetClass();
        if (&other == &type ? record.Has("class") : !other.DerivesFrom(type) && !type.DerivesFrom(other)) continue;
        ContentFaults::Report(*record.Layers().back().said,
                              fmt::format("{} has a {} already", object.Name(), other.name));
    }
}

void TreeBuilder::AddComponents(Object& object, const Blueprint& blueprint) {
    for (std::string_view name : blueprint.Components()) {
        Layered record = blueprint.entries.Inside(name);
        const Class* type = FieldReader::ClassOf(record, FieldReader::ClassNamed(name));
        bool fits = type && type->create && type->DerivesFrom(Component::StaticClass());
        if (type && !fits) reader.Fail(*record.Layers().back().said, "a component of a class that can stand by itself");
        if (!fits) continue;
        ReportDoubled(object, *type, record);
        Component* component = object.Add(*type).Get();
        reader.Read("enabled", component->enabled, record);
        components.emplace_back(component, std::move(record));
    }
}

void TreeBuilder::ReadFields() {
    for (auto& [component, record] : components) {
        reader.place = {component->object->Name(), component->GetClass().name};
        reader.ReadAll(*component, record);
    }
}

}  // namespace engine
