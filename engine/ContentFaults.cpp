#include "engine/ContentFaults.h"

#include <algorithm>
#include <mutex>

#include "engine/Log.h"

namespace engine {
namespace {
std::mutex mutex;
std::vector<std::string> reported;
}  // namespace

void ContentFaults::Report(const std::string& line) {
    {
        std::lock_guard lock(mutex);
        if (std::find(reported.begin(), reported.end(), line) != reported.end()) return;
        reported.push_back(line);
    }
    Log::Error(line);
}

std::vector<std::string> ContentFaults::Reported() {
    std::lock_guard lock(mutex);
    return reported;
}

void ContentFaults::Clear() {
    std::lock_guard lock(mutex);
    reported.clear();
}

}  // namespace engine
