#include "engine/Log.h"

#include <atomic>
#include <cstdio>
#include <exception>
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

std::string FileName(const char* path) {
    std::string name = path;
    return name.substr(name.find_last_of('/') + 1);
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

ProgramError::ProgramError(const std::string& what, std::source_location place)
    : std::logic_error(what + " (" + FileName(place.file_name()) + ":" + std::to_string(place.line()) + ")") {}

}  // namespace engine
