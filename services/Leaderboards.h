#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace services {

/// The best scores of all players. On a machine without such a service only this player's are there.
class Leaderboards {
public:
    struct Score {
        int64_t value = 0;
        std::string tag;
    };
    /// Only a better one counts.
    static void Report(const std::string& board, int64_t value, const std::string& tag);
    /// The player's own; 0 before the first.
    static Score Own(const std::string& board);
};

}  // namespace services
