#pragma once

#include <string>

namespace services {

/// The platform's list of feats. On a machine without such a service they are only remembered, beside the scores.
class Achievements {
public:
    static void Unlock(const std::string& id);
    /// The platform's own screen of them. Here it knows no more than how many there are.
    static void ShowScreen(const std::string& title);
};

}  // namespace services
