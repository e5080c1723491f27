#include "game/foundation/RecentLogBuffer.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <deque>
#include <mutex>
#include <regex>
#include <vector>

#include "engine/DateTime.h"
#include "engine/Log.h"

namespace Zandrel {
namespace {

using Kind = engine::Log::Kind;

struct Entry {
    long sequence;
    engine::DateTime time;
    Kind kind;
    std::string message;
};

// Other threads log as well, so everything here is touched under the lock only.
std::mutex entriesLock;
std::deque<Entry> errors, warnings;
long sequence = 0;
constexpr size_t kMostErrors = 10, kMostWarnings = 5;

/// The machine's clock, since this may run on any thread.
engine::DateTime Time() {
    return engine::DateTime::FromUnix(
        std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count());
}

void OnLogMessageReceived(Kind kind, const std::string& text) {
    if (kind == Kind::Message) return;
    engine::DateTime time = Time();
    std::lock_guard lock(entriesLock);
    std::deque<Entry>& ring = kind == Kind::Warning ? warnings : errors;
    ring.push_back({++sequence, time, kind, text});
    if (ring.size() > (kind == Kind::Warning ? kMostWarnings : kMostErrors)) ring.pop_front();
}

const char* Name(Kind kind) {
    switch (kind) {
        case Kind::Assert: return "Assert";
        case Kind::Warning: return "Warning";
        case Kind::Exception: return "Exception";
        default: return "Error";
    }
}

std::string StripAnsiColorCodes(const std::string& message) {
    static const std::regex codes("\x1b\\[[0-9;]*m");
    return message.find('\x1b') == std::string::npos ? message : std::regex_replace(message, codes, "");
}

/// Where a character begins at or before this byte, so that none is cut in two.
size_t CharacterStart(const std::string& text, size_t place) {
    while (place > 0 && place < text.size() && (text[place] & 0xc0) == 0x80) place--;
    return place;
}

std::string Shorten(const std::string& message) {
    constexpr size_t kMost = 400, kHead = 145, kTail = 250;
    if (message.size() <= kMost) return message;
    return message.substr(0, CharacterStart(message, kHead)) + " ... " +
           message.substr(CharacterStart(message, message.size() - kTail));
}

}  // namespace

void RecentLogBuffer::Initialize() {
    static bool listening = false;
    std::lock_guard lock(entriesLock);
    errors.clear();
    warnings.clear();
    sequence = 0;
    if (!std::exchange(listening, true)) engine::Log::AddListener(&OnLogMessageReceived);
}

std::string RecentLogBuffer::Dump() {
    std::vector<Entry> entries;
    {
        std::lock_guard lock(entriesLock);
        entries.assign(errors.begin(), errors.end());
        entries.insert(entries.end(), warnings.begin(), warnings.end());
    }
    if (entries.empty()) return "(none)";
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) { return a.sequence < b.sequence; });
    std::string text;
    for (const Entry& entry : entries) {
        text += fmt::format("{}[{}.{:03} {}] {}", text.empty() ? "" : "\n", entry.time.TimeText(),
                            entry.time.Ticks() / 10'000 % 1000, Name(entry.kind),
                            Shorten(StripAnsiColorCodes(entry.message)));
    }
    return text;
}

}  // namespace Zandrel
