#pragma once

#include <string>

#include "engine/Fields.h"

namespace engine {

/// The address of a heavy template, read without loading it.
struct PackPath {
    std::string path;
    void Read(const Value& value, FieldReader& reader) { ReadField(path, value, reader); }
    std::string Print() const { return path; }
    explicit operator bool() const { return !path.empty(); }
};

}  // namespace engine
