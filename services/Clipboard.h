#pragma once

#include <string>

namespace services {

class Clipboard {
public:
    static void Copy(const std::string& text);
};

}  // namespace services
