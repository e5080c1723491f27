#pragma once

#include <string>
#include <vector>

#include "engine/Fields.h"

namespace engine {

/// What a control or a clip calls: "PauseScreen.GameResume" or "LuckyWheel.Spin(1)", one or several.
class Calls {
public:
    /// Calls each on the nearest component of its class (or one derived from it) on the object or above it, else on the
    /// only one in the loaded scenes. What the control has to say, such as a slider's new value, is the argument of
    /// operations that want one, unless the data gives one itself.
    void Run(Object& from, const std::string& said = {}) const;

    void Read(const Value& value, FieldReader& reader);
    std::string Print() const;

private:
    struct Call {
        const Class* type;
        const Operation* operation;
        std::string argument;
    };
    void Add(const Value& value, FieldReader& reader);

    std::vector<Call> calls;
};

}  // namespace engine
