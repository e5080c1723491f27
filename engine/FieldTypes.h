#pragma once

// Behind Fields.h: how each type of field is read, copied and printed.

#include "engine/Fields.h"

namespace engine {

template <class T, template <class...> class Kind>
inline constexpr bool isA = false;
template <template <class...> class Kind, class... A>
inline constexpr bool isA<Kind<A...>, Kind> = true;

struct AnyVisitor {
    template <class T>
    void operator()(std::string_view, T&) {}
};
template <class T>
concept IsRecord = requires(T& record, AnyVisitor& visitor) { record.VisitFields(visitor); };
/// A type of the game that reads itself, such as a text key.
template <class T>
concept ReadsItself = requires(T& field, const Value& value, FieldReader& reader) { field.Read(value, reader); };
/// A kind of asset that has names of its own, such as pictures and sounds: T::Named(path), null if there is none. Then
/// T::kKind tells what was wanted.
template <class T>
concept IsNamed = requires(const std::string& path) { T::Named(path); };

Object* AsObject(Referable* target);  ///< null if it is none

// --- reading

std::optional<Colour> ParseColour(const std::string& text);  ///< "#FFC72B" or "#FFC72B80"
void ReadField(bool& field, const Value& value, FieldReader& reader);
void ReadField(int& field, const Value& value, FieldReader& reader);
void ReadField(float& field, const Value& value, FieldReader& reader);
void ReadField(double& field, const Value& value, FieldReader& reader);
void ReadField(std::string& field, const Value& value, FieldReader& reader);
void ReadField(Vec2& field, const Value& value, FieldReader& reader);
void ReadField(Colour& field, const Value& value, FieldReader& reader);
void ReadField(MinMaxFloat& field, const Value& value, FieldReader& reader);
void ReadField(MinMaxInt& field, const Value& value, FieldReader& reader);
void ReadField(const Class*& field, const Value& value, FieldReader& reader);

template <class T>
void ReadField(T& field, const Value& value, FieldReader& reader);
template <class T>
const FieldType& FieldTypeOf();

/// The component of this class on an object; see World.h.
template <class T>
Ref<T> FindOn(Object& object);

template <class T>
void ReadReference(Ref<T>& field, const Value& value, FieldReader& reader) {
    field = {};
    if (value.IsNull()) return;
    if constexpr (IsNamed<T>) {
        if (value.IsString()) field = T::Named(value.String());
        if (!field) reader.Fail(value, std::string(T::kKind));
    } else {
        const Class* expected = nullptr;
        if constexpr (std::is_base_of_v<Authored, T>) expected = &T::StaticClass();
        Referable* found = reader.Resolve(value, expected);
        if (!found) return;
        field = dynamic_cast<T*>(found);
        if constexpr (!std::is_same_v<T, Object>) {
            if (Object* object = field ? nullptr : AsObject(found)) field = FindOn<T>(*object);
        }
        if (!field) {
            reader.Fail(value, expected ? "a " + std::string(expected->name) : "something of this field's class");
        }
    }
}

/// Reads each entry of a map into the field of its name.
class RecordVisitor {
public:
    RecordVisitor(const Value& record, FieldReader& reader) : record(record), reader(reader) {}
    template <class T>
    void operator()(std::string_view name, T& field) {
        if (const Value* value = record.Find(name)) {
            known++;
            reader.place.push_back(name);
            if (!value->IsNull()) ReadField(field, *value, reader);
            reader.place.pop_back();
        }
        names.push_back(name);
    }
    /// Reports the entries that no field has asked for.
    void ReportUnknown() const;

private:
    const Value& record;
    FieldReader& reader;
    size_t known = 0;
    std::vector<std::string_view> names;
};

template <class T>
void ReadRecord(T& field, const Value& value, FieldReader& reader) {
    const Value& record = reader.Record(value);
    if (!record.IsMap()) return reader.Fail(value, "a record");
    RecordVisitor visitor(record, reader);
    field.VisitFields(visitor);
    visitor.ReportUnknown();
}

template <class T>
void ReadField(T& field, const Value& value, FieldReader& reader) {
    if constexpr (ReadsItself<T>) {
        field.Read(value, reader);
    } else if constexpr (isA<T, Ref>) {
        ReadReference(field, value, reader);
    } else if constexpr (isA<T, std::vector>) {
        if (!value.IsList()) return reader.Fail(value, "a list");
        field.clear();
        for (const Value& item : value.Items()) ReadField(field.emplace_back(), item, reader);
    } else if constexpr (isA<T, std::map>) {
        if (!value.IsMap()) return reader.Fail(value, "a record");
        field.clear();
        for (auto& [name, entry] : value.Entries()) {
            reader.place.push_back(name);
            ReadField(field[name], entry, reader);
            reader.place.pop_back();
        }
    } else if constexpr (isA<T, std::shared_ptr>) {
        field = nullptr;
        if (value.IsNull()) return;
        using Record = typename T::element_type;
        std::shared_ptr<void>* shared = reader.SharedRecord(value, &FieldTypeOf<Record>());
        if (shared && *shared) {
            field = std::static_pointer_cast<Record>(*shared);
            return;
        }
        field = std::make_shared<Record>();
        if (shared) *shared = field;
        ReadRecord(*field, value, reader);
    } else if constexpr (std::is_enum_v<T>) {
        std::string names;
        for (auto& [name, each] : NamesOf(T{})) {
            if (value.IsString() && value.String() == name) {
                field = each;
                return;
            }
            names += (names.empty() ? "" : ", ") + std::string(name);
        }
        reader.Fail(value, "one of " + names);
    } else {
        static_assert(IsRecord<T>, "A field's type needs RECORD_FIELDS, a Read operation or ENUM_NAMES.");
        ReadRecord(field, value, reader);
    }
}

// --- copying

template <class T>
void RedirectField(T& field, FieldCopier& copier);

struct RedirectVisitor {
    FieldCopier& copier;
    template <class T>
    void operator()(std::string_view, T& field) {
        RedirectField(field, copier);
    }
};

/// Points the references in a copied value to the copies of what they pointed to.
template <class T>
void RedirectField(T& field, FieldCopier& copier) {
    if constexpr (isA<T, Ref>) {
        auto copy = copier.copies.find(field.GetHandle());
        if (copy != copier.copies.end()) field = dynamic_cast<std::remove_reference_t<decltype(*field)>*>(copy->second);
    } else if constexpr (isA<T, std::vector>) {
        if constexpr (!std::is_same_v<T, std::vector<bool>>) {
            for (auto& item : field) RedirectField(item, copier);
        }
    } else if constexpr (isA<T, std::shared_ptr>) {
        if (!field) return;
        std::shared_ptr<void>& copy = copier.records[field.get()];
        if (!copy) {
            auto made = std::make_shared<typename T::element_type>(*field);
            copy = made;
            RedirectField(*made, copier);
        }
        field = std::static_pointer_cast<typename T::element_type>(copy);
    } else if constexpr (IsRecord<T>) {
        RedirectVisitor visitor{copier};
        field.VisitFields(visitor);
    }
}

// --- printing

std::string PrintField(bool field);
std::string PrintField(int field);
std::string PrintField(float field);
std::string PrintField(double field);
std::string PrintField(const std::string& field);
std::string PrintField(Vec2 field);
std::string PrintField(Colour field);
std::string PrintField(MinMaxFloat field);
std::string PrintField(MinMaxInt field);
std::string PrintField(const Class* field);
std::string PrintReference(const Referable* target);

template <class T>
std::string PrintField(const T& field) {
    if constexpr (requires {
                      { field.Print() } -> std::convertible_to<std::string>;
                  }) {
        return field.Print();
    } else if constexpr (isA<T, Ref>) {
        return PrintReference(dynamic_cast<const Referable*>(field.Get()));
    } else if constexpr (isA<T, std::vector>) {
        std::string all;
        for (const auto& item : field) all += (all.empty() ? "" : ", ") + PrintField(item);
        return "[" + all + "]";
    } else if constexpr (std::is_enum_v<T>) {
        return std::string(NameOf(field));
    } else {
        return "...";
    }
}

// --- the table of a class

template <class T>
const FieldType& FieldTypeOf() {
    static const FieldType type{
        [](void* field, const Value& value, FieldReader& reader) { ReadField(*static_cast<T*>(field), value, reader); },
        [](void* to, const void* from, FieldCopier& copier) {
            *static_cast<T*>(to) = *static_cast<const T*>(from);
            RedirectField(*static_cast<T*>(to), copier);
        },
        [](const void* field) { return PrintField(*static_cast<const T*>(field)); },
    };
    return type;
}

struct ListVisitor {
    Authored* owner;
    std::vector<Field> fields;
    template <class T>
    void operator()(std::string_view name, T& field) {
        Add(name, &field, FieldTypeOf<T>());
    }
    void Add(std::string_view name, void* field, const FieldType& type);
};

struct ShowVisitor {
    std::string_view wanted;
    std::optional<std::string> found;
    template <class T>
    void operator()(std::string_view name, T& field) {
        if (name == wanted) found = PrintField(field);
    }
};

template <class T>
T ReadArgument(const std::string& text) {
    if constexpr (std::is_same_v<T, std::string>) {
        return text;
    } else if constexpr (std::is_same_v<T, bool>) {
        return text == "true";
    } else if constexpr (std::is_enum_v<T>) {
        for (auto& [name, value] : NamesOf(T{})) {
            if (name == text) return value;
        }
        throw ProgramError("unknown argument: " + text);
    } else {
        return static_cast<T>(std::stod(text));
    }
}

template <class Owner>
struct OperationVisitor {
    std::vector<Operation>& operations;
    template <class R, class C>
    void operator()(const char* name, R (C::*operation)()) {
        operations.push_back(
            {name, [operation](Authored& target, const std::string&) { (static_cast<Owner&>(target).*operation)(); }});
    }
    template <class R, class C, class A>
    void operator()(const char* name, R (C::*operation)(A)) {
        operations.push_back({name, [operation](Authored& target, const std::string& argument) {
                                  (static_cast<Owner&>(target).*
                                   operation)(ReadArgument<std::remove_cvref_t<A>>(argument));
                              }});
    }
};

template <class T>
const Class& Class::Make(std::string_view name) {
    Class type(name);
    type.base = &T::BaseClass::StaticClass();
    if constexpr (std::is_base_of_v<Component, T>) type.hooks = T::template Hooks<T>();
    if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
        type.create = []() -> Authored* { return new T; };
        type.listFields = [] {
            auto sample = std::make_unique<T>();
            ListVisitor visitor{sample.get(), {}};
            sample->VisitFields(visitor);
            return visitor.fields;
        };
    }
    OperationVisitor<T> operations{type.operations};
    T::VisitOperations(operations);
    type.show = [](Authored& target, std::string_view wanted) {
        ShowVisitor visitor{wanted, {}};
        static_cast<T&>(target).VisitShown(visitor);
        return visitor.found;
    };
    return Register(std::move(type));
}

}  // namespace engine
