#pragma once

#include <string>
#include <vector>

#include "engine/Json.h"

namespace engine {

/// What is wrong with the content. Each fault is logged once, however often its file is used.
class ContentFaults {
public:
    /// `what` says what is expected there; the line begins with file and line of the value.
    static void Report(const Value& at, const std::string& what) { Report(at.Place() + ": " + what); }
    static void Report(const std::string& line);
    static std::vector<std::string> Reported();
    static void Clear();
};

}  // namespace engine
