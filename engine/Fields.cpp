#include "engine/Fields.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstdio>
#include <limits>
#include <map>

#include "engine/Component.h"
#include "engine/Object.h"

namespace engine {
namespace {
std::map<std::string_view, const Class*>& ByName() {
    static std::map<std::string_view, const Class*> classes;
    return classes;
}
}  // namespace

// --- classes

const Class& Class::Register(Class type) {
    auto* known = new Class(std::move(type));  // for the whole run of the program
    if (!ByName().emplace(known->name, known).second) {
        Log::Error("two classes are called " + std::string(known->name));
    }
    return *known;
}

const Class* Class::Find(std::string_view name) {
    auto found = ByName().find(name);
    return found == ByName().end() ? nullptr : found->second;
}

bool Class::DerivesFrom(const Class& other) const { return this == &other || (base && base->DerivesFrom(other)); }

const Operation* Class::FindOperation(std::string_view operation) const {
    for (const Operation& each : operations) {
        if (each.name == operation) return &each;
    }
    return base ? base->FindOperation(operation) : nullptr;
}

const std::vector<Field>& Class::Fields() const {
    if (!listed && listFields) fields = listFields();
    listed = true;
    return fields;
}

const Class& Component::StaticClass() {
    static const Class type("Component");
    return type;
}
const Class& Asset::StaticClass() {
    static const Class type("Asset");
    return type;
}

void ListVisitor::Add(std::string_view name, void* field, const FieldType& type) {
    auto offset = static_cast<char*>(field) - reinterpret_cast<char*>(owner);
    fields.push_back({name, static_cast<size_t>(offset), &type});
}

Object* AsObject(Referable* target) { return dynamic_cast<Object*>(target); }

// --- reading

void ReadField(bool& field, const Value& value, FieldReader& reader) {
    if (value.GetKind() != Value::Kind::Bool) return reader.Fail(value, "true or false");
    field = value.Bool();
}
void ReadField(int& field, const Value& value, FieldReader& reader) {
    if (value.GetKind() != Value::Kind::Int || value.Int() != static_cast<int>(value.Int())) {
        return reader.Fail(value, "a whole number");
    }
    field = static_cast<int>(value.Int());
}
static bool IsFloat(const Value& value) {
    return value.IsNumber() && std::abs(value.Number()) <= static_cast<double>(std::numeric_limits<float>::max());
}
void ReadField(float& field, const Value& value, FieldReader& reader) {
    if (!IsFloat(value)) return reader.Fail(value, "a number");
    field = static_cast<float>(value.Number());
}
void ReadField(double& field, const Value& value, FieldReader& reader) {
    if (!value.IsNumber()) return reader.Fail(value, "a number");
    field = value.Number();
}
void ReadField(std::string& field, const Value& value, FieldReader& reader) {
    if (!value.IsString()) return reader.Fail(value, "a text");
    field = value.String();
}

namespace {
/// Two numbers in a list, or one that stands for both.
bool ReadPair(const Value& value, double (&pair)[2]) {
    if (IsFloat(value)) {
        pair[0] = pair[1] = value.Number();
        return true;
    }
    if (value.Items().size() != 2) return false;
    if (!std::ranges::all_of(value.Items(), IsFloat)) return false;
    pair[0] = value.Items()[0].Number();
    pair[1] = value.Items()[1].Number();
    return true;
}
}  // namespace

void ReadField(Vec2& field, const Value& value, FieldReader& reader) {
    double pair[2];
    if (!ReadPair(value, pair)) return reader.Fail(value, "a point [x, y]");
    field = {static_cast<float>(pair[0]), static_cast<float>(pair[1])};
}
void ReadField(MinMaxFloat& field, const Value& value, FieldReader& reader) {
    double pair[2];
    if (!ReadPair(value, pair) || pair[0] > pair[1]) return reader.Fail(value, "a range [least, most]");
    field = {static_cast<float>(pair[0]), static_cast<float>(pair[1])};
}
void ReadField(MinMaxInt& field, const Value& value, FieldReader& reader) {
    double pair[2];
    auto isInt = [](double number) { return std::abs(number) <= INT_MAX && number == std::round(number); };
    if (!ReadPair(value, pair) || pair[0] > pair[1] || !std::ranges::all_of(pair, isInt))
        return reader.Fail(value, "a range [least, most] of whole numbers");
    field = {static_cast<int>(pair[0]), static_cast<int>(pair[1])};
}
std::optional<Colour> ParseColour(const std::string& text) {
    bool withAlpha = text.size() == 9;
    if (!(text.size() == 7 || withAlpha) || text[0] != '#') return {};
    if (text.find_first_not_of("0123456789ABCDEFabcdef", 1) != text.npos) return {};
    unsigned long rgba = std::stoul(text.substr(1), nullptr, 16);
    if (!withAlpha) rgba = rgba << 8 | 0xff;
    auto channel = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xff) / 255.0f; };
    return Colour{channel(24), channel(16), channel(8), channel(0)};
}
void ReadField(Colour& field, const Value& value, FieldReader& reader) {
    std::optional<Colour> colour = ParseColour(value.String());
    if (!colour) return reader.Fail(value, "a colour such as \"#FFC72B\" or \"#FFC72B80\"");
    field = *colour;
}
void ReadField(const Class*& field, const Value& value, FieldReader& reader) {
    field = Class::Find(value.String());
    if (!field) reader.Fail(value, "the name of a class");
}

void RecordVisitor::ReportUnknown() const {
    if (known == record.Entries().size()) return;
    for (auto& [name, value] : record.Entries()) {
        if (name == "extends" || std::find(names.begin(), names.end(), name) != names.end()) continue;
        reader.Unknown(value, name, names);
    }
}

// --- printing

namespace {
std::string PrintNumber(double number) {
    char text[32];
    std::snprintf(text, sizeof(text), "%.6g", number);
    return text;
}
}  // namespace

std::string PrintField(bool field) { return field ? "true" : "false"; }
std::string PrintField(int field) { return std::to_string(field); }
std::string PrintField(float field) { return PrintNumber(static_cast<double>(field)); }
std::string PrintField(double field) { return PrintNumber(field); }
std::string PrintField(const std::string& field) { return field; }
std::string PrintField(Vec2 field) { return "[" + PrintField(field.x) + ", " + PrintField(field.y) + "]"; }
std::string PrintField(MinMaxFloat field) { return PrintField(Vec2{field.min, field.max}); }
std::string PrintField(MinMaxInt field) { return "[" + PrintField(field.min) + ", " + PrintField(field.max) + "]"; }
std::string PrintField(const Class* field) { return field ? std::string(field->name) : "none"; }
std::string PrintField(Colour field) {
    auto byte = [](float channel) { return static_cast<unsigned>(std::lround(Clamp01(channel) * 255)); };
    char text[16];
    std::snprintf(text, sizeof(text), "#%02X%02X%02X%02X", byte(field.r), byte(field.g), byte(field.b), byte(field.a));
    return text;
}
std::string PrintReference(const Referable* target) {
    if (auto* object = dynamic_cast<const Object*>(target)) return object->Path();
    if (auto* component = dynamic_cast<const Component*>(target)) return component->object->Path();
    if (auto* asset = dynamic_cast<const Asset*>(target)) return asset->Path();
    return "none";
}

}  // namespace engine
