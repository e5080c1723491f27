#pragma once

#include <functional>
#include <string>

namespace engine {

/// Plays the game without hands: a text of commands, one a line, that docs/scripts.md explains.
class Script {
public:
    /// Returns the exit status: 1 if a line fails, or if the host had to log a fault meanwhile.
    static int Run(const std::string& file);
    /// Adds a command for a part of the program that the host doesn't know, such as "answer".
    static void AddCommand(const std::string& word, std::function<void(const std::string& rest)> command);
};

}  // namespace engine
