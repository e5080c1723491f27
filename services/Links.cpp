#include "services/Links.h"

#include <algorithm>
#include <array>

#include "engine/Log.h"
#include "services/Answers.h"
#include "services/Programs.h"
#include "services/SingleInstance.h"

namespace services {

void Links::Open(const std::string& address) {
    static constexpr std::array<std::string_view, 3> allowed{"https://", "http://", "mailto:"};
    bool fits =
        std::any_of(allowed.begin(), allowed.end(), [&](std::string_view start) { return address.starts_with(start); });
    if (!fits) return engine::Log::Error("this address isn't opened: " + address.substr(0, 60));
    if (!StartProgram({"xdg-open", address})) engine::Log::Warning("can't open " + address.substr(0, 60));
}

std::string Links::TakeOpened() {
    std::string address = Answers::Get("opened-link", "");
    if (address.empty()) return SingleInstance::TakeLink();
    Answers::Set("opened-link", "");
    return address;
}

std::string Links::Escape(const std::string& text) {
    std::string escaped;
    for (unsigned char c : text) {
        bool plain = std::isalnum(c) || c == '-' || c == '.' || c == '_' || c == '~';
        char code[4];
        std::snprintf(code, sizeof(code), "%%%02X", c);
        escaped += plain ? std::string(1, static_cast<char>(c)) : code;
    }
    return escaped;
}

}  // namespace services
