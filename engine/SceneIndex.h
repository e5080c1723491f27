#pragma once

#include <string>
#include <vector>

#include "engine/Fields.h"

namespace engine {

/// What scenes/index.json says.
struct SceneIndex {
    /// Of a file in scenes/; empty where a number is free.
    struct Name {
        std::string name;
        void Read(const Value& value, FieldReader& reader);
    };
    std::vector<Name> scenes;
    std::vector<std::string> layers;  ///< of the world, from back to front
    std::vector<const Class*> createdFirst;
    RECORD_FIELDS(SceneIndex, scenes, layers, createdFirst)

    static const SceneIndex& Get();
};

}  // namespace engine
