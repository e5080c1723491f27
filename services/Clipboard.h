#pragma once

#include <string>

namespace services {

class Clipboard {
public:
    /// For the player to send it to whom he likes.
    static void Copy(const std::string& text);
};

}  // namespace services
