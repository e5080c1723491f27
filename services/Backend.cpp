#include "services/Backend.h"

#include <fstream>
#include <map>

#include "engine/App.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "services/Answers.h"
#include "services/Http.h"
#include "services/Settings.h"

namespace services {
namespace {

engine::PerRun<bool> collects = false;
engine::PerRun<std::map<std::string, std::string>> crashKeys, settings;

void Write(const std::string& line) {
    if (!collects || engine::App::SaveFolder().empty()) return;
    std::ofstream(engine::App::SaveFolder() + "/events.log", std::ios::app) << line << '\n';
}

/// {"name": value}: a broken text changes nothing.
bool TakeSettings(const std::string& text) {
    try {
        std::map<std::string, std::string> fresh;
        engine::Value all = engine::ParseJson(text, "the settings from afar");
        for (const auto& [name, value] : all.Entries())
            fresh[name] = value.IsString() ? value.String() : engine::WriteJson(value);
        settings = std::move(fresh);
        return all.IsMap();
    } catch (const engine::JsonError& error) {
        engine::Log::Warning(error.what());
        return false;
    }
}

/// Without a file there are none, which is all right.
std::string ReadOwnSettings() {
    std::ifstream file(engine::App::SaveFolder() + "/remote.json");
    std::string text{std::istreambuf_iterator<char>(file), {}};
    return text.empty() ? "{}" : text;
}

}  // namespace

void Backend::Check(engine::Callback<int> checked) {
    Answers::Tell("backend", "0", [checked](const std::string& answer) { checked(std::atoi(answer.c_str())); });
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

void Backend::FetchSettings(int timeoutMilliseconds, engine::Callback<bool> fetched) {
    Answers::Tell("settings", "ok", [timeoutMilliseconds, fetched](const std::string& answer) {
        std::string address = Settings::Text("remoteSettings");
        if (answer != "ok") return fetched(false);
        if (address.empty()) return fetched(TakeSettings(ReadOwnSettings()));
        Http::Get(address, (timeoutMilliseconds + 999) / 1000, engine::Always([fetched](const Http::Answer& page) {
                      fetched(page.status == 200 && page.error.empty() && TakeSettings(page.body));
                  }));
    });
}

std::optional<std::string> Backend::Setting(const std::string& key) {
    std::string value = Answers::Get("setting." + key, "");
    if (!value.empty()) return value;
    auto found = settings->find(key);
    return found == settings->end() ? std::nullopt : std::optional(found->second);
}

}  // namespace services
