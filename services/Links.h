#pragma once

#include <string>

namespace services {

/// Opens addresses in the player's own programs. Only web pages and letters, and never through a shell.
class Links {
public:
    static void Open(const std::string& address);
    /// The address by which the player has opened this program from elsewhere: once, and else empty.
    static std::string TakeOpened();
    /// Everything but letters, digits and -._~ as %XX.
    static std::string Escape(const std::string& text);
};

}  // namespace services
