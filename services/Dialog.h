#pragma once

#include <map>
#include <string>

#include "engine/Event.h"

namespace services {

/// A question of the machine itself, above everything; several come one after the other.
class Dialog {
public:
    using Words = std::map<std::string, std::string>;
    /// Shows templates/services/NAME. `words` are put into its labels; the answer is the name of the pressed button.
    /// The game below stands still until it is answered, or goes on.
    enum class Game { Waits, GoesOn };
    static void Ask(const std::string& name, const Words& words, engine::Callback<const std::string&> answered,
                    Game game = Game::Waits);
};

}  // namespace services
