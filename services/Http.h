#pragma once

#include <string>

#include "engine/Event.h"

namespace services {

/// Asks for what lies at an address. Certificates are checked, answers have a limit. Addresses that begin with "local:"
/// are answered inside the program: the date, and that there is a connection.
class Http {
public:
    struct Answer {
        int status = 0;  ///< 0: none came
        std::string body;
        std::string error;  ///< empty if there is none
    };
    /// Answers once, after so many seconds at the latest.
    static void Get(const std::string& address, int timeoutSeconds, engine::Callback<const Answer&> answered);
    /// Whether any network is there at all. Here it always is, unless a script says "none".
    static bool IsReachable();
};

}  // namespace services
