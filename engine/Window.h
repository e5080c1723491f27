#pragma once

namespace engine {

/// The window on the player's desk, and what his hands do there.
class Window {
public:
    /// `hidden`: nothing is to be seen, for runs without hands.
    static void Open(int width, int height, bool hidden);
    static void Close();
    /// Hands all that has happened since the last frame to Input and App.
    static void ReadInput();
    static void Show();
    /// Until the next frame is due.
    static void WaitForFrame(int framesPerSecond);
};

}  // namespace engine
