#pragma once

#include <source_location>

#include "game/Zandrel.h"

namespace Zandrel {

/// The game's log. Each line says its level, where in the program it comes from, and what about.
class CLogger {
public:
    using Place = std::source_location;

    static void Log(const std::string& message, Ref<Object> context = {}, Place place = Place::current());
    static void LogInfo(const std::string& message, Ref<Object> context = {}, Place place = Place::current());
    static void LogSuccess(const std::string& message, Ref<Object> context = {}, Place place = Place::current());
    static void LogWarning(const std::string& message, Ref<Object> context = {}, Place place = Place::current());
    static void LogError(const std::string& message, Ref<Object> context = {}, Place place = Place::current());
    /// Reports a condition that doesn't hold, also while logging is off.
    static void Assert(bool condition, const std::string& message, Ref<Object> context = {},
                       Place place = Place::current());

    /// Off: the five levels print nothing.
    static inline PerRun<bool> logEnabled = true;
    /// Lines are also added to this file; none while it is empty.
    static void SetLogFile(const std::string& path);

private:
    struct Level;
    static void Write(const Level& level, const std::string& message, const Place& place);
    static void WriteToFile(const std::string& line);
};

/// The terminal colours of the log's levels.
struct LogColors {
    static constexpr const char* kLog = "\x1b[90m";
    static constexpr const char* kInfo = "\x1b[94m";
    static constexpr const char* kSuccess = "\x1b[92m";
    static constexpr const char* kWarning = "\x1b[93m";
    static constexpr const char* kError = "\x1b[91m";
    static constexpr const char* kReset = "\x1b[0m";
};

}  // namespace Zandrel
