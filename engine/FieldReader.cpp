#include "engine/FieldReader.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/Blueprint.h"
#include "engine/Content.h"
#include "engine/ContentFaults.h"
#include "engine/ContentFiles.h"
#include "engine/Fields.h"

namespace engine {
namespace {
std::vector<std::string_view> FieldsOf(const Class& type) {
    std::vector<std::string_view> names;
    for (const Field& field : type.Fields()) names.push_back(field.name);
    return names;
}
}  // namespace

// --- records

const Class* FieldReader::ClassOf(const Layered& record, const std::string& otherwise) {
    const Value* at = record.Layers().front().said;
    std::string name = otherwise;
    for (const Layered::Layer& layer : record.Layers()) {
        const Value* said = layer.said->Find("class");
        if (!said) continue;
        at = said;
        name = said->String();
    }
    const Class* type = Class::Find(name);
    if (name.empty()) ContentFaults::Report(*at, "needs a class");
    if (!type && !name.empty()) ContentFaults::Report(*at, "the program has no " + name);
    return type;
}

std::string FieldReader::ClassNamed(std::string_view component) {
    std::string name(component);
    name[0] = static_cast<char>(std::toupper(name[0]));
    return name;
}

void FieldReader::ReadAll(Authored& target, const Layered& record) {
    const Class& type = target.GetClass();
    for (const Field& field : type.Fields()) {
        ReadEntry(field.name, reinterpret_cast<char*>(&target) + field.offset, *field.type, record);
    }
    ReportUnknown(record, type);
}

void FieldReader::ReadEntry(std::string_view name, void* value, const FieldType& type, const Layered& record) {
    Layered::Layer entry = record.Find(name, joined);
    if (!entry) return;
    const std::string* outer = std::exchange(home, entry.home);
    place.push_back(name);
    type.read(value, *entry.said, *this);
    place.pop_back();
    home = outer;
}

/// What was written for another class may name fields that this one doesn't have.
void FieldReader::ReportUnknown(const Layered& record, const Class& type) {
    auto has = [](const std::vector<std::string_view>& names, std::string_view name) {
        return std::find(names.begin(), names.end(), name) != names.end();
    };
    std::vector<std::string_view> own = FieldsOf(type), written = own;
    for (const Layered::Layer& layer : record.Layers()) {
        if (const Value* name = layer.said->Find("class")) {
            const Class* writtenFor = Class::Find(name->String());
            if (!writtenFor) continue;
            written = FieldsOf(*writtenFor);
        }
        for (auto& [name, value] : layer.said->Entries()) {
            if (name == "class" || name == "extends" || name == "enabled" || value.IsNull()) continue;
            if (!has(own, name) && !has(written, name)) Unknown(value, name, written);
        }
    }
}

// --- what names mean

std::string FieldReader::Address(const Value& reference) const {
    const std::string& text = reference.String();
    if (text.starts_with("#/")) return text.substr(1);
    return (home ? *home : "") + (text.size() > 1 ? "/" + text.substr(1) : "");
}

Referable* FieldReader::Resolve(const Value& value, const Class* expected) {
    if (IsReference(value)) {
        Blueprint* object = top ? top->Find(Address(value)) : nullptr;
        if (!object) Fail(value, "the name of an object in this tree");
        return object ? object->made : nullptr;
    }
    const std::string& path = value.String();
    bool isTemplate = path.starts_with("templates/") || path.starts_with("weapons/");
    if (!ContentFiles::Find(path)) {
        Fail(value, "the path of something that exists");
        return isTemplate && !expected ? Content::StandIn().Get() : nullptr;
    }
    if (isTemplate) return Content::Template(path).Get();
    return Content::Find(path, expected).Get();
}

const Value& FieldReader::Record(const Value& value) {
    if (value.IsMap() && !value.Find("extends")) return value;
    Layered record;
    if (value.IsMap()) {
        record.AddRecord({&value, home});
    } else if (IsReference(value) && top) {
        std::string address = Address(value);
        size_t slash = address.rfind('/');
        Blueprint* object = top->Find(address.substr(0, slash));
        if (object) record = object->entries.Inside("records").Inside(address.substr(slash + 1));
    } else if (const Value* file = ContentFiles::Find(value.String()); file && file->IsMap()) {
        record.AddRecord({file, home});
    }
    return record.Layers().empty() ? value : joined.emplace_back(record.Joined());
}

std::shared_ptr<void>* FieldReader::SharedRecord(const Value& value, const void* type) {
    if (!value.IsString()) return nullptr;
    return &shared[{IsReference(value) ? Address(value) : value.String(), type}];
}

// --- faults

void FieldReader::Fail(const Value& value, const std::string& expected) {
    std::string said = WriteJson(value);
    if (said.size() > 60) said = said.substr(0, 57) + "...";
    ContentFaults::Report(value, fmt::format("{}: {} should be {}", fmt::join(place, "."), said, expected));
}

void FieldReader::Unknown(const Value& entry, const std::string& name, const std::vector<std::string_view>& known) {
    ContentFaults::Report(
        entry, fmt::format("{}: there is no {}, only {}", fmt::join(place, "."), name, fmt::join(known, ", ")));
}

}  // namespace engine
