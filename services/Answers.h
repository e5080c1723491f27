#pragma once

#include <functional>
#include <string>

namespace services {

/// What the outside world says next, by the names of its questions; a script sets it with "answer NAME VALUE".
/// README.md lists them. Before the value may stand "late SECONDS", "twice" or "never".
class Answers {
public:
    /// The value alone, for what is asked without waiting.
    static std::string Get(const std::string& name, const std::string& usual);
    /// Tells it on the main thread, never in this frame, and as late or as often as the script wants it.
    static void Tell(const std::string& name, const std::string& usual, std::function<void(const std::string&)> tell);
    /// The same for who has to go on: told exactly once, and that it timed out after so many seconds without an answer.
    static constexpr const char* kTimedOut = "timed out";
    static void TellOnce(const std::string& name, const std::string& usual, double patience,
                         std::function<void(const std::string&)> tell);
    /// An empty value brings back the usual one.
    static void Set(const std::string& name, const std::string& value);

    /// Many questions are answered with "ok" or with what went wrong: that, or an empty text.
    static std::string Error(const std::string& answer) { return answer == "ok" ? "" : answer; }
};

}  // namespace services
