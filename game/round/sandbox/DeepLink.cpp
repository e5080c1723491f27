#include "game/round/sandbox/DeepLink.h"

#include <algorithm>

#include "services/Settings.h"

namespace Zandrel {

const std::string& DeepLink::Host() {
    static const std::string host = services::Settings::Get().deepLinkHost;
    return host;
}

std::optional<DeepLink> DeepLink::Parse(const std::string& address) {
    std::string text = address.substr(0, address.find('#'));
    size_t host = text.find("://") + 3;
    size_t path = std::min(text.find_first_of("/?", host), text.size());
    size_t query = std::min(text.find('?', path), text.size());
    std::string start = text.substr(0, path);
    std::transform(start.begin(), start.end(), start.begin(), [](unsigned char c) { return std::tolower(c); });
    if (start != "https://" + Host()) return {};
    return DeepLink{text.substr(path, query - path), text.substr(query)};
}

}  // namespace Zandrel
