#include "services/Backend.h"

#include <fstream>
#include <map>

#include "engine/App.h"
#include "engine/MainThread.h"
#include "engine/PerRun.h"
#include "services/Answers.h"

namespace services {
namespace {

engine::PerRun<bool> collects = false;
engine::PerRun<std::map<std::string, std::string>> crashKeys;

void Write(const std::string& line) {
    if (!collects || engine::App::SaveFolder().empty()) return;
    std::ofstream(engine::App::SaveFolder() + "/events.log", std::ios::app) << line << '\n';
}

}  // namespace

void Backend::Check(engine::Callback<int> checked) {
    std::string answer = Answers::Get("backend", "0");
    if (answer != "never") engine::MainThread::Post([checked, answer] { checked(std::atoi(answer.c_str())); });
}

void Backend::SetCollection(bool on) {
    collects = on;
    if (on && !engine::App::SaveFolder().empty()) std::ofstream(engine::App::SaveFolder() + "/events.log");
}

void Backend::LogEvent(const std::string& event, const std::vector<Parameter>& parameters) {
    std::string line = event;
    for (const Parameter& each : parameters) {
        line += ' ' + each.name + '=';
        if (auto* text = std::get_if<std::string>(&each.value)) {
            line += '"' + *text + '"';
        } else if (auto* whole = std::get_if<int64_t>(&each.value)) {
            line += std::to_string(*whole);
        } else {
            line += std::to_string(std::get<double>(each.value));
        }
    }
    Write(line);
}

void Backend::SetCrashKey(const std::string& key, const std::string& value) { (*crashKeys)[key] = value; }

void Backend::ReportException(const std::string& what) {
    std::string line = "exception \"" + what + '"';
    for (const auto& [key, value] : *crashKeys) line += ' ' + key + '=' + value;
    Write(line);
}

void Backend::FetchSettings(int, engine::Callback<bool> fetched) {
    std::string answer = Answers::Get("settings", "ok");
    if (answer != "never") engine::MainThread::Post([fetched, answer] { fetched(answer == "ok"); });
}

std::optional<std::string> Backend::Setting(const std::string& key) {
    std::string value = Answers::Get("setting." + key, "");
    return value.empty() ? std::nullopt : std::optional(value);
}

}  // namespace services
