#pragma once

#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

/// The host's log. Lines go to the console; others may listen, also to what other threads report.
namespace Log {
enum class Kind { Error, Assert, Warning, Message, Exception };

using Listener = void (*)(Kind kind, const std::string& text);
void AddListener(Listener listener);

void Write(Kind kind, const std::string& text);
void Message(const std::string& text);
void Warning(const std::string& text);
void Error(const std::string& text);
/// Reports the exception that is being handled; `place` says whose code threw it.
void CurrentException(std::string_view place);

/// How many errors, failed assertions and exceptions were reported: a run without hands fails on any.
int FaultCount();
}  // namespace Log

/// Something that only a programmer can cause. It ends the hook or callback in which it happens.
class ProgramError : public std::logic_error {
public:
    explicit ProgramError(const std::string& what, std::source_location place = std::source_location::current());
};

}  // namespace engine
