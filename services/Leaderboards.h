#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Event.h"

namespace services {

/// The best scores. On a machine without such a service only this player's own bests are there, the latest first.
class Leaderboards {
public:
    struct Score {
        int64_t rank = 0;
        std::string player;  ///< empty: this one
        int64_t value = 0;
        std::string tag;
    };
    /// Only a better one counts.
    static void Report(const std::string& board, int64_t value, const std::string& tag);
    /// The player's own; a rank of 0 before the first.
    static Score Own(const std::string& board);
    /// The platform's own screen of a board.
    static void ShowScreen(const std::string& board, const std::string& title);
    struct Board {
        std::string id, title;
    };
    /// That of all boards, with the player's own best on each.
    static void ShowAll(const std::vector<Board>& boards);
    static void LoadTop(const std::string& board, int count, engine::Callback<const std::vector<Score>&> loaded,
                        engine::Callback<const std::string&> failed);
};

}  // namespace services
