#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>

#include "engine/Json.h"

namespace engine {

class Authored;
class Blueprint;
class Layered;
class Referable;
struct Class;
struct FieldType;
template <class T>
const FieldType& FieldTypeOf();

/// Gives components, assets and everything else that is authored their values from what the files say. A value that
/// can't be read is reported with its place and leaves the field as it was, a reference empty.
class FieldReader {
public:
    /// Names in the data mean objects and records of this tree; null in the catalogue.
    explicit FieldReader(Blueprint* top) : top(top) {}

    /// The class that a component or asset names, else the one called `otherwise`; null if the program has none.
    static const Class* ClassOf(const Layered& record, const std::string& otherwise);
    /// The class of a component that names none: "snapList" is a SnapList.
    static std::string ClassNamed(std::string_view component);

    void ReadAll(Authored& target, const Layered& record);
    /// An entry that is no field of a class; without it the value stays as it is.
    template <class T>
    void Read(std::string_view name, T& value, const Layered& record) {
        ReadEntry(name, &value, FieldTypeOf<T>(), record);
    }

    // --- for those who read the values of one type
    /// The object or asset behind "#name" or a path; null (and reported) if there is none. An asset that doesn't name
    /// its class is of the one that is expected.
    Referable* Resolve(const Value& value, const Class* expected);
    /// The written form of a record: what it extends is taken over, "#name" is followed.
    const Value& Record(const Value& value);
    /// Where all who name the same record find the one of this type, filled by the first; null if it stands alone.
    std::shared_ptr<void>* SharedRecord(const Value& value, const void* type);
    /// Reports a value that isn't what the field needs, with file and line.
    void Fail(const Value& value, const std::string& expected);
    /// Reports an entry that has no meaning, and those that have one.
    void Unknown(const Value& entry, const std::string& name, const std::vector<std::string_view>& known);

    /// The names that lead to the value being read, for messages.
    std::vector<std::string_view> place;

private:
    void ReadEntry(std::string_view name, void* value, const FieldType& type, const Layered& record);
    void ReportUnknown(const Layered& record, const Class& type);
    std::string Address(const Value& reference) const;

    Blueprint* top;
    const std::string* home = nullptr;  // of the value being read
    std::deque<Value> joined;
    std::map<std::pair<std::string, const void*>, std::shared_ptr<void>> shared;
};

}  // namespace engine
