#pragma once

#include <functional>
#include <string>

/// Plays the program without hands: a text of commands, one a line, that docs/scripts.md explains. The first line that
/// fails ends it, and so does any fault that is logged meanwhile.
namespace script {

/// What follows a command on its line. Asking for more than there is fails the line.
class Words {
public:
    explicit Words(std::string line) : rest(std::move(line)) {}
    bool AreLeft() const;
    std::string Next();  ///< one in quotation marks may have spaces
    double Number();
    std::string Rest();

private:
    std::string rest;
};
/// Adds a command for a part of the program: "answer", or "print save". It throws what is wrong. Words that it leaves
/// over are a fault of the line.
void AddCommand(const std::string& name, std::function<void(Words&)> command);

/// Returns the exit status.
int Run(const std::string& file);
/// How many faults the program has logged that the script didn't expect.
int FaultCount();

// --- for commands
/// One more line, such as the rest of this one.
void Do(const std::string& line);
constexpr int kFramesPerSecond = 120;
void RunFrames(int count);
void RunUntil(const std::function<bool()>& condition, double longestSeconds);

}  // namespace script
