#pragma once

#include <array>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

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
/// Calls what somebody else has written. An exception ends only that, and is reported with its place: a text, or a
/// function that makes one.
template <class Place, class F>
void Guard(const Place& place, const F& function) {
    try {
        function();
    } catch (...) {
        if constexpr (std::is_invocable_v<Place>) {
            CurrentException(place());
        } else {
            CurrentException(place);
        }
    }
}

/// How many errors, failed assertions and exceptions were reported: a run without hands fails on any.
int FaultCount();
}  // namespace Log

/// Something that only a programmer can cause. It ends the hook or callback in which it happens, and says who called.
class ProgramError : public std::logic_error {
public:
    explicit ProgramError(const std::string& what);
    const char* what() const noexcept override;

private:
    std::array<void*, 16> callers{};
    mutable std::string text;
};

}  // namespace engine
