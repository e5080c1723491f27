#pragma once

#include <string>

namespace services {

/// The platform's list of feats. On a machine without such a service they are only remembered, beside the scores.
class Achievements {
public:
    static void Unlock(const std::string& id);
};

}  // namespace services
