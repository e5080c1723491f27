#pragma once

#include <memory>
#include <vector>

#include "engine/Blueprint.h"
#include "engine/FieldReader.h"
#include "engine/Object.h"

namespace engine {

/// Makes the objects that a file of scenes/, templates/ or weapons/ describes, in two steps: first they exist, so that
/// whatever is read meanwhile can refer to them, then their components get their values.
class TreeBuilder {
public:
    explicit TreeBuilder(std::unique_ptr<Blueprint> top) : top(std::move(top)), reader(this->top.get()) {}

    Object* Make(bool asTemplate);
    void ReadFields();

    /// Those that are to survive their scene.
    std::vector<Ref<Object>> persistent;

private:
    Object* Make(Blueprint& blueprint, Object* parent, bool asTemplate);
    void ReadWords(Object& object, const Blueprint& blueprint);
    void ReadPlace(Object& object, const Blueprint& blueprint);
    void AddComponents(Object& object, const Blueprint& blueprint);
    static void ReportDoubled(const Object& object, const Class& type, const Layered& record);

    std::unique_ptr<Blueprint> top;
    FieldReader reader;
    std::vector<std::pair<Component*, Layered>> components;
};

}  // namespace engine
