#pragma once

#include <string>

namespace services {

/// Opens addresses in the player's own programs. Only web pages and letters, and never through a shell.
class Links {
public:
    static void Open(const std::string& address);
    /// The address by which another program has opened this one: once, and else empty.
    static std::string TakeOpened();
    /// For a second start: the program that runs with the same save comes to the front and gets the address, if there
    /// is one. False if none runs: then this one listens.
    static bool HandOver(const std::string& address, const std::string& saveFolder);
    /// From now on this is the program that others find which start with the same save.
    static void Listen(const std::string& saveFolder);
    /// For a program that waits in the background: it comes to the front if a second one was started.
    static void ComeIfCalled();
    /// Everything but letters, digits and -._~ as %XX.
    static std::string Escape(const std::string& text);
};

}  // namespace services
