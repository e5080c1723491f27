#pragma once

#include <functional>
#include <string>

namespace engine {

/// The window on the player's desk, and what his hands do there.
class Window {
public:
    /// As large as the options say, else as the player left it. `hidden`: nothing is to be seen, for runs without
    /// hands.
    static void Open(const struct Options& options, bool hidden);
    static void Close();
    /// Hands all that has happened since the last frame to Input and App.
    static void ReadInput();
    /// Shows what has been drawn: in step with the screen, or at once.
    static void Show(bool inStep);
    /// Waits until the next frame is due, if there is a rate. The wait comes before the input is read, so that its
    /// answer is soon seen.
    static void KeepPace(int framesPerSecond);
    /// What shows the pictures here, for letters to the support.
    static std::string Describe();
    /// The system's own arrow.
    static void ShowCursor(bool visible);
    /// To the front, for a player who starts the program a second time.
    static void Raise();
    /// Sleeps until something happens, but never long: the program may be asked to end.
    static void WaitForInput();
    static inline std::function<void()> whileWaiting;  ///< looks for what else may wake it
};

}  // namespace engine
