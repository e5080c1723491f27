#pragma once

#include <map>
#include <string>

#include "engine/Event.h"

namespace services {

/// A question of the machine itself, above everything. The game below stands still until it is answered.
class Dialog {
public:
    using Words = std::map<std::string, std::string>;
    /// Shows templates/services/NAME. `words` are put into its labels; the answer is the name of the pressed button.
    static void Ask(const std::string& name, const Words& words, engine::Callback<const std::string&> answered);
};

}  // namespace services
