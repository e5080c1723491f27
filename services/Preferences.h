#pragma once

#include <string>

namespace services {

/// Texts under names beside the save, each written at once. What the machine's services know stands here, too.
class Preferences {
public:
    static std::string Get(const std::string& key);  ///< empty if there is none
    static void Set(const std::string& key, const std::string& value);
    static int Count(const std::string& beginning);  ///< of names that begin like this
};

}  // namespace services
