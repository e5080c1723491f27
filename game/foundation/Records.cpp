#include "game/foundation/Records.h"

#include <fmt/format.h>

#include "game/foundation/CLogger.h"

namespace Zandrel {

void Records::SetAside(const DataManagerKeys::Key& key, const std::string& text, const std::string& error) {
    CLogger::LogError("The record " + key.Value + " can't be read: " + error);
    DataManager::Save(text, {DataManagerKeys::Type::String, key.Value + "_unreadable"});
}

/// In the device's time, with what it differs from UTC.
std::string Records::DateText(DateTime date) {
    std::string text = date.ToText('T');
    if (date == DateTime()) return text;
    int minutes = static_cast<int>((date.Ticks() - date.ToUtc().Ticks()) / DateTime::kTicksPerSecond / 60);
    return text + fmt::format("{}{:02}:{:02}", minutes < 0 ? '-' : '+', std::abs(minutes) / 60, std::abs(minutes) % 60);
}
DateTime Records::DateOf(const std::string& text) {
    std::optional<DateTime> date = DateTime::Parse(text);
    if (!date) throw std::runtime_error("no date: " + text);
    return date->GetKind() == DateTime::Kind::Utc ? date->ToLocal() : *date;
}

}  // namespace Zandrel
