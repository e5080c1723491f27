#include "services/Backend.h"

#include <fstream>
#include <map>

#include "engine/App.h"
#include "engine/DateTime.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "services/Answers.h"
#include "services/Http.h"
#include "services/Preferences.h"
#include "services/Settings.h"

namespace services {
namespace {

engine::PerRun<bool> collects = false;
engine::PerRun<std::map<std::string, std::string>> settings, reportKeys;

// The last good answer, and when it came: it holds until there is a newer one.
constexpr const char *kKept = "remoteSettings", *kKeptAt = "remoteSettingsTime";
constexpr double kFreshFor = 4 * 3600;  // seconds

void Write(const std::string& line) {
    if (!collects || engine::App::SaveFolder().empty()) return;
    std::ofstream(engine::App::SaveFolder() + "/events.log", std::ios::app) << line << '\n';
}

/// {"name": value}: a broken text changes nothing.
bool TakeSettings(const std::string& text) {
    try {
        std::map<std::string, std::string> fresh;
        engine::Value all = engine::ParseJson(text, "the settings from afar");
        if (!all.IsMap()) return false;
        for (const auto& [name, value] : all.Entries())
            fresh[name] = value.IsString() ? value.String() : engine::WriteJson(value);
        settings = std::move(fresh);
        return true;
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

void Backend::ReportException(const std::string& what) {
    std::string line = "exception \"" + what + '"';
    for (const auto& [key, value] : *reportKeys) line += ' ' + key + "=\"" + value + '"';
    Write(line);
}
void Backend::SetReportKey(const std::string& key, const std::string& value) { (*reportKeys)[key] = value; }

void Backend::RegisterForMessages() { engine::Log::Message("registered for messages from afar"); }

void Backend::FetchSettings(int timeoutMilliseconds, engine::Callback<bool> fetched) {
    std::string address = Settings::Get().remoteSettings;
    if (std::string kept = Preferences::Get(kKept); !address.empty() && !kept.empty()) TakeSettings(kept);
    Answers::Tell("settings", "ok", [address, timeoutMilliseconds, fetched](const std::string& answer) {
        if (answer != "ok") return fetched(false);
        if (address.empty()) return fetched(TakeSettings(ReadOwnSettings()));
        double now = engine::DateTime::UtcNow().ToUnix(), age = now - std::atof(Preferences::Get(kKeptAt).c_str());
        if (age >= 0 && age < kFreshFor) return fetched(true);
        Http::Get(address, (timeoutMilliseconds + 999) / 1000, engine::Always([now, fetched](const Http::Answer& page) {
                      if (page.status != 200 || !page.error.empty() || !TakeSettings(page.body)) return fetched(false);
                      Preferences::Set(kKept, page.body);
                      Preferences::Set(kKeptAt, std::to_string(now));
                      fetched(true);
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
