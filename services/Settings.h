#pragma once

#include <string>
#include <vector>

namespace services {

/// What settings.json says: addresses, ids and switches of this build.
class Settings {
public:
    static std::string Text(const std::string& name);  ///< "courseAddresses.de" for an entry of an entry
    static std::vector<std::string> List(const std::string& name);
};

}  // namespace services
