#include "game/foundation/Analytics.h"

#include "engine/Utf8.h"
#include "game/foundation/AnalyticsBackendManager.h"

namespace Zandrel {

void Analytics::LogCustomEvent(const std::string& name, std::vector<AnalyticsParameter> parameters) {
    if (!isBlocked && AnalyticsBackendManager::IsAvailable()) services::Backend::LogEvent(name, parameters);
}

std::string Analytics::LimitParameterValue(const std::string& text) {
    if (text.empty()) return "unknown";
    constexpr size_t kMaxParameterValueLength = 100;
    size_t end = 0;
    for (size_t count = 0; count < kMaxParameterValueLength && end < text.size(); count++) NextCharacter(text, end);
    return text.substr(0, end);
}

std::string Analytics::ConvertToTrackingString(std::string text) {
    std::erase(text, ' ');
    for (char& c : text) {
        if (c == '.' || c == '-') c = '_';
    }
    return text;
}

}  // namespace Zandrel
