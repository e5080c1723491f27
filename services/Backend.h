#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/Event.h"

namespace services {

/// Statistics, crash reports and settings from afar. No service is asked here: what the game tells goes to the file
/// events.log in the save folder, and only after the player's consent. Settings come from the address that
/// settings.json names, every four hours at most, or from the file remote.json in the save folder.
class Backend {
public:
    /// Answers with a code, 0 if everything is there.
    static void Check(engine::Callback<int> checked);

    struct Parameter {
        std::string name;
        std::variant<std::string, int64_t, double> value;
        Parameter(std::string name, std::string text) : name(std::move(name)), value(std::move(text)) {}
        Parameter(std::string name, const char* text) : name(std::move(name)), value(std::string(text)) {}
        Parameter(std::string name, int number) : name(std::move(name)), value(static_cast<int64_t>(number)) {}
        Parameter(std::string name, int64_t number) : name(std::move(name)), value(number) {}
        Parameter(std::string name, double number) : name(std::move(name)), value(number) {}
    };
    /// Kept only while the collection is on.
    static void SetCollection(bool on);
    static void LogEvent(const std::string& event, const std::vector<Parameter>& parameters);

    static void ReportException(const std::string& what);
    /// Stands beside every exception that is reported from now on; the last value of a key counts.
    static void SetReportKey(const std::string& key, const std::string& value);

    /// From then on the operator can send messages to this player's machine. Here nobody sends any, so it is only
    /// logged.
    static void RegisterForMessages();

    /// Brings the values up to date; answers whether that went well.
    static void FetchSettings(int timeoutMilliseconds, engine::Callback<bool> fetched);
    /// Only what came from afar.
    static std::optional<std::string> Setting(const std::string& key);
};

}  // namespace services
