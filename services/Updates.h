#pragma once

#include <string>

#include "engine/Event.h"

namespace services {

/// Newer versions of the game, and the player's stars for this one. Nobody offers either here unless a script says so.
class Updates {
public:
    static void Check(engine::Callback<bool> newerOneThere);
    /// The player may refuse.
    static void Offer(const std::string& title, const std::string& message, engine::Callback<> answered);
    /// Nobody hears whether he gave any.
    static void AskForStars();
};

}  // namespace services
