#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/FieldReader.h"
#include "engine/ForEach.h"
#include "engine/Math.h"
#include "engine/Random.h"
#include "engine/Ref.h"

/// Names the fields of a component or data asset that a file may set. It stands once, in the class, after them;
/// the class's source says COMPONENT(Name) or ASSET(Name).
#define EDITOR_FIELDS(Name, Base, ...)                                           \
public:                                                                          \
    using Self = Name;                                                           \
    using BaseClass = Base;                                                      \
    static const engine::Class& StaticClass();                                   \
    const engine::Class& GetClass() const override;                              \
    template <class Visitor>                                                     \
    void VisitFields([[maybe_unused]] Visitor& visit) {                          \
        Base::VisitFields(visit);                                                \
        ENGINE_FOR_EACH(ENGINE_VISIT, __VA_ARGS__)                               \
    }                                                                            \
    template <class C>                                                           \
    static constexpr unsigned Hooks() {                                          \
        return engine::HooksOf(&C::OnFrame, &C::OnLateFrame, &C::OnPhysicsStep); \
    }                                                                            \
                                                                                 \
private:

/// The same for a plain record that stands inside others. A record is shared where it has a name, so fields that
/// hold one are std::shared_ptr<Record> when they have to mean the very same, or a Record when a copy will do.
#define RECORD_FIELDS(Name, ...)                        \
    template <class Visitor>                            \
    void VisitFields([[maybe_unused]] Visitor& visit) { \
        ENGINE_FOR_EACH(ENGINE_VISIT, __VA_ARGS__)      \
    }

/// What buttons, animations and scripts may call by name: with no argument or one.
#define OPERATIONS(...)                                            \
public:                                                            \
    template <class Visitor>                                       \
    static void VisitOperations([[maybe_unused]] Visitor& visit) { \
        ENGINE_FOR_EACH(ENGINE_VISIT_OPERATION, __VA_ARGS__)       \
    }                                                              \
                                                                   \
private:

/// Run-time values that a script may print.
#define SHOWN(...)                                     \
public:                                                \
    template <class Visitor>                           \
    void VisitShown([[maybe_unused]] Visitor& visit) { \
        ENGINE_FOR_EACH(ENGINE_VISIT, __VA_ARGS__)     \
    }                                                  \
                                                       \
private:

// What a file calls by a word of the language, such as "template", is a member with an underscore at its end.
#define ENGINE_VISIT(field) visit(engine::FieldName(#field), field);
#define ENGINE_VISIT_OPERATION(operation) visit(#operation, &Self::operation);

/// Makes a class known by its name; it stands in the class's source.
#define COMPONENT(Name)                                                       \
    const engine::Class& Name::StaticClass() {                                \
        static const engine::Class& known = engine::Class::Make<Name>(#Name); \
        return known;                                                         \
    }                                                                         \
    const engine::Class& Name::GetClass() const { return StaticClass(); }     \
    [[maybe_unused]] static const engine::Class& known##Name = Name::StaticClass()
#define ASSET(Name) COMPONENT(Name)

/// Names the values of an enumeration for files and logs: ENUM_NAMES(BoxMaterial, Wood, Metal, Magic) beside it.
#define ENUM_NAMES(Enum, ...)                                                                            \
    inline engine::EnumTable<Enum> NamesOf(Enum) {                                                       \
        using enum Enum;                                                                                 \
        static constexpr engine::EnumName<Enum> names[]{ENGINE_FOR_EACH(ENGINE_ENUM_NAME, __VA_ARGS__)}; \
        return {names, std::end(names)};                                                                 \
    }
#define ENGINE_ENUM_NAME(value) {#value, value},

namespace engine {

class Component;
class Object;

constexpr std::string_view FieldName(std::string_view member) {
    if (member.ends_with('_')) member.remove_suffix(1);
    return member;
}

template <class Enum>
struct EnumName {
    std::string_view name;
    Enum value;
};
/// A range of them. It is no std::span, because every source would pay for one of each enumeration that it sees.
template <class Enum>
struct EnumTable {
    const EnumName<Enum>*first, *last;
    const EnumName<Enum>* begin() const { return first; }
    const EnumName<Enum>* end() const { return last; }
};

template <class Enum>
std::string_view NameOf(Enum value) {
    for (auto& [name, each] : NamesOf(value)) {
        if (each == value) return name;
    }
    return "?";
}

// Which of the hooks of every frame a class has: only those are called.
inline constexpr unsigned kFrameHook = 1, kLateFrameHook = 2, kPhysicsHook = 4;
constexpr bool IsOverridden(void (Component::*)()) { return false; }
template <class C>
constexpr bool IsOverridden(void (C::*)()) {
    return true;
}
template <class A, class B, class C>
constexpr unsigned HooksOf(A frame, B late, C physics) {
    return (IsOverridden(frame) ? kFrameHook : 0) | (IsOverridden(late) ? kLateFrameHook : 0) |
           (IsOverridden(physics) ? kPhysicsHook : 0);
}

/// Keeps references inside a copied tree: what pointed into the original points to the copy.
struct FieldCopier {
    std::unordered_map<Handle, Referable*> copies;
    std::unordered_map<void*, std::shared_ptr<void>> records;
};

/// How the values of one type are read, copied and printed.
struct FieldType {
    void (*read)(void* field, const Value& value, FieldReader& reader);
    void (*copy)(void* to, const void* from, FieldCopier& copier);
    std::string (*print)(const void* field);
};

struct Field {
    std::string_view name;
    size_t offset;  // from the Authored base
    const FieldType* type;
};

struct Operation {
    std::string_view name;
    std::function<void(Authored&, const std::string& argument)> call;
};

/// What is known of a component or asset class by its name.
struct Class {
    explicit Class(std::string_view name) : name(name) {}

    std::string_view name;
    const Class* base = nullptr;
    unsigned hooks = 0;
    Authored* (*create)() = nullptr;  ///< null for a class that only others derive from
    std::vector<Operation> operations;
    std::optional<std::string> (*show)(Authored&, std::string_view) = nullptr;  ///< a run-time value as text

    bool DerivesFrom(const Class& other) const;
    const Operation* FindOperation(std::string_view operation) const;
    /// The authored fields, those of base classes first.
    const std::vector<Field>& Fields() const;

    static const Class* Find(std::string_view name);

    template <class T>
    static const Class& Make(std::string_view name);

private:
    std::vector<Field> (*listFields)() = nullptr;
    mutable std::vector<Field> fields;
    mutable bool listed = false;

    static const Class& Register(Class type);
};

}  // namespace engine

#include "engine/FieldTypes.h"
