#include "engine/Log.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>

#include <atomic>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {
namespace {
std::mutex mutex;
std::vector<Log::Listener> listeners;
std::atomic<int> faults = 0;

const char* Name(Log::Kind kind) {
    switch (kind) {
        case Log::Kind::Error: return "error: ";
        case Log::Kind::Assert: return "assertion failed: ";
        case Log::Kind::Warning: return "warning: ";
        case Log::Kind::Exception: return "exception: ";
        case Log::Kind::Message: break;
    }
    return "";
}

/// The places in our own sources that these addresses stand for, the innermost first. The line tables are read by
/// another program, so each is asked for once.
std::string PlacesOf(const std::array<void*, 16>& callers) {
    static std::mutex asking;
    static std::map<std::array<void*, 16>, std::string> known;
    std::lock_guard lock(asking);
    auto [found, isNew] = known.try_emplace(callers);
    if (!isNew) return found->second;
    std::string program = std::filesystem::read_symlink("/proc/self/exe"), root = __FILE__;
    root.resize(root.size() - std::string_view("engine/Log.cpp").size());
    std::string command = "llvm-symbolizer-19 --output-style=GNU --functions=none -e '" + program + "'";
    Dl_info own, info;
    dladdr(&faults, &own);
    for (void* caller : callers) {
        if (caller && dladdr(caller, &info) && info.dli_fbase == own.dli_fbase)
            command += fmt::format(" {:#x}", static_cast<char*>(caller) - static_cast<char*>(info.dli_fbase) - 1);
    }
    std::unique_ptr<FILE, int (*)(FILE*)> answer(popen((command + " 2>/dev/null").c_str(), "r"), pclose);
    char line[1000];
    for (int left = 4; answer && left > 0 && std::fgets(line, sizeof(line), answer.get());) {
        std::string_view place(line, std::strcspn(line, "\n"));
        if (!place.starts_with(root)) continue;
        place.remove_prefix(root.size());
        if (place.starts_with("engine/Log.") || place.starts_with("engine/Ref.")) continue;
        found->second.append(found->second.empty() ? ", at " : " < ").append(place);
        left--;
    }
    return found->second;
}
}  // namespace

namespace Log {

void AddListener(Listener listener) {
    std::lock_guard lock(mutex);
    listeners.push_back(listener);
}

void Write(Kind kind, const std::string& text) {
    if (kind == Kind::Error || kind == Kind::Assert || kind == Kind::Exception) faults++;
    std::vector<Listener> all;
    {
        std::lock_guard lock(mutex);
        std::fprintf(stderr, "%s%s\n", Name(kind), text.c_str());
        all = listeners;
    }
    for (Listener listener : all) listener(kind, text);
}

void Message(const std::string& text) { Write(Kind::Message, text); }
void Warning(const std::string& text) { Write(Kind::Warning, text); }
void Error(const std::string& text) { Write(Kind::Error, text); }

void CurrentException(std::string_view place) {
    std::string text(place);
    try {
        throw;
    } catch (const std::exception& e) {
        text += ": " + std::string(e.what());
    } catch (...) {
        text += ": unknown exception";
    }
    Write(Kind::Exception, text);
}

int FaultCount() { return faults; }

}  // namespace Log

ProgramError::ProgramError(const std::string& what) : std::logic_error(what) {
    backtrace(callers.data(), static_cast<int>(callers.size()));
}

const char* ProgramError::what() const noexcept {
    if (text.empty()) text = std::logic_error::what() + PlacesOf(callers);
    return text.c_str();
}

}  // namespace engine
