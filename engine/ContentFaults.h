#pragma once

#include <map>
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

    /// A class, field or operation that the content names and the program doesn't have. It is no fault as long as the
    /// program is being built: what needs it is left out.
    static void AddMissing(const std::string& name, const Value& at);
    /// Each with the first place that names it.
    static std::map<std::string, std::string> Missing();

    static void Clear();
};

}  // namespace engine
