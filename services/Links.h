#pragma once

#include <string>

namespace services {

/// Opens addresses in the player's own programs. Only web pages and letters, and never through a shell.
class Links {
public:
    static void Open(const std::string& address);
    /// The address by which another program has opened this one: once, and else empty.
    static std::string TakeOpened();
    /// For a second program that was started with an address: gives it to the one that runs with the same save, which
    /// comes to the front. False if none does.
    static bool HandOver(const std::string& address, const std::string& saveFolder);
    /// Onto the clipboard, for the player to send it to whom he likes.
    static void Share(const std::string& text);
    /// Everything but letters, digits and -._~ as %XX.
    static std::string Escape(const std::string& text);
};

}  // namespace services
