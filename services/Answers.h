#pragma once

#include <string>

namespace services {

/// What the outside world says next, by the names of its questions; a script sets it with "answer NAME VALUE".
/// README.md lists them.
class Answers {
public:
    static std::string Get(const std::string& name, const std::string& usual);
    static void Set(const std::string& name, const std::string& value);
};

}  // namespace services
