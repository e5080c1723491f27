#include "services/Programs.h"

#include <spawn.h>
#include <sys/wait.h>

#include "engine/App.h"
#include "engine/Log.h"

extern char** environ;

namespace services {
namespace {

/// Those that have ended would stay in the machine's list until somebody asks for them.
void ForgetEnded(std::vector<pid_t>& children) {
    std::erase_if(children, [](pid_t child) { return waitpid(child, nullptr, WNOHANG) != 0; });
}

}  // namespace

bool StartProgram(const std::vector<std::string>& command) {
    static std::vector<pid_t> children;
    if (engine::App::GetOptions().play) {
        std::string line;
        for (const std::string& each : command) line += (line.empty() ? "" : " ") + each;
        engine::Log::Message("start " + line);
        return true;
    }
    ForgetEnded(children);
    std::vector<std::string> words = command;
    std::vector<char*> arguments;
    for (std::string& each : words) arguments.push_back(each.data());
    arguments.push_back(nullptr);
    pid_t child = 0;
    if (posix_spawnp(&child, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) return false;
    children.push_back(child);
    return true;
}

}  // namespace services
