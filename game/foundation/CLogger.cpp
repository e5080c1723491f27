#include "game/foundation/CLogger.h"

#include <fmt/format.h>

#include <cstring>
#include <fstream>
#include <mutex>

namespace Zandrel {
namespace {
std::mutex fileLock;
std::string logFilePath;

/// The function's own name, without its class, result and parameters.
std::string CallerName(const char* function) {
    constexpr std::string_view kNameless = "(anonymous namespace)::";
    std::string name = function;
    for (size_t at; (at = name.find(kNameless)) != std::string::npos;) name.erase(at, kNameless.size());
    name = name.substr(0, name.find('('));
    return name.substr(name.find_last_of(": ") + 1);
}
const char* FileName(const char* path) {
    const char* slash = std::strrchr(path, '/');
    return slash ? slash + 1 : path;
}
}  // namespace

struct CLogger::Level {
    const char* name;
    const char* colour;
    engine::Log::Kind kind;
};

void CLogger::Log(const std::string& message, Ref<Object>, Place place) {
    if (logEnabled) Write({"LOGG", LogColors::kLog, engine::Log::Kind::Message}, message, place);
}
void CLogger::LogInfo(const std::string& message, Ref<Object>, Place place) {
    if (logEnabled) Write({"INFO", LogColors::kInfo, engine::Log::Kind::Message}, message, place);
}
void CLogger::LogSuccess(const std::string& message, Ref<Object>, Place place) {
    if (logEnabled) Write({"GOOD", LogColors::kSuccess, engine::Log::Kind::Message}, message, place);
}
void CLogger::LogWarning(const std::string& message, Ref<Object>, Place place) {
    if (logEnabled) Write({"WARN", LogColors::kWarning, engine::Log::Kind::Warning}, message, place);
}
void CLogger::LogError(const std::string& message, Ref<Object>, Place place) {
    if (logEnabled) Write({"ERRR", LogColors::kError, engine::Log::Kind::Error}, message, place);
}
void CLogger::Assert(bool condition, const std::string& message, Ref<Object>, Place place) {
    if (!condition) Write({"ASSERT", LogColors::kError, engine::Log::Kind::Error}, message, place);
}

void CLogger::Write(const Level& level, const std::string& message, const Place& place) {
    std::string caller = CallerName(place.function_name());
    WriteToFile(
        fmt::format("[{}::{}():{}][{}] {}", FileName(place.file_name()), caller, place.line(), level.name, message));
    engine::Log::Write(level.kind, fmt::format("{}[{}][{}():{}][{}]{} {}", level.colour, DateTime::Now().ToText(),
                                               caller, place.line(), level.name, LogColors::kReset, message));
}

void CLogger::SetLogFile(const std::string& path) {
    std::lock_guard lock(fileLock);
    logFilePath = path;
}

void CLogger::WriteToFile(const std::string& line) {
    std::lock_guard lock(fileLock);
    if (logFilePath.empty()) return;
    std::ofstream file(logFilePath, std::ios::app);
    file << line << '\n' << std::flush;
    if (!file) {
        engine::Log::Error(std::string("Failed to write to log file: ") + std::strerror(errno));
    }
}

}  // namespace Zandrel
