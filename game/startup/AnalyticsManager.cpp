#include "game/startup/AnalyticsManager.h"

#include "engine/Utf8.h"

namespace Zandrel {

COMPONENT(AnalyticsManager);

namespace {
constexpr size_t kMaxParameterValueLength = 100;
}

void AnalyticsManager::LogCustomEvent(const std::string&, std::vector<AnalyticsParameter>) {
}

std::string AnalyticsManager::LimitParameterValue(const std::string& text) {
    if (text.empty()) return "unknown";
    size_t end = 0;
    for (size_t count = 0; count < kMaxParameterValueLength && end < text.size(); count++) NextCharacter(text, end);
    return text.substr(0, end);
}

std::string AnalyticsManager::ConvertToTrackingString(std::string text) {
    std::erase(text, ' ');
    for (char& c : text) {
        if (c == '.' || c == '-') c = '_';
    }
    return text;
}

}  // namespace Zandrel
