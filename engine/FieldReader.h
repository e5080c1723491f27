#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>

#include "engine/Blueprint.h"
#include "engine/FieldTypes.h"

namespace engine {

/// Gives components, assets and everything else that is authored their values from what the files say.
class ContentReader final : public FieldReader {
public:
    /// Names in the data mean objects and records of this tree; null in the catalogue.
    explicit ContentReader(Blueprint* top) : top(top) {}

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

    Referable* Resolve(const Value& value, const Class* expected) override;
    const Value& Record(const Value& value) override;
    std::shared_ptr<void>* SharedRecord(const Value& value, const void* type) override;
    void Fail(const Value& value, const std::string& expected) override;
    void Unknown(const Value& entry, const std::string& name, const std::vector<std::string_view>& known) override;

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
