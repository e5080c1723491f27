#pragma once

#include <string>

#include "engine/Event.h"

namespace engine {

/// How the program is started.
struct Options {
    std::string title, icon;      ///< of the window; the icon is a picture's path
    std::string scene;            ///< where the first scene leads, if not to the usual one
    std::function<void()> start;  ///< make this instead of a scene
    std::function<int()> play;    ///< instead of the player's hands; returns the exit status
    std::string saveFolder;       ///< where the game may write; without hands it may be empty: nothing is left of it
    std::string language;         ///< of the device, such as "ja"
    int width = 0, height = 0;    ///< 0: as the player left the window
    uint64_t seed = 0;
    double frameSeconds = 0;  ///< every frame counts for so long, however long it takes
};

/// The running program: its window, its frames, its end.
class App {
public:
    static const Options& GetOptions();
    static bool HasFocus();
    static void SetFrameRate(int framesPerSecond);  ///< 0: as many as it can
    /// Ends the program after this frame; the game may save first.
    static void Quit();
    static bool IsQuitting();
    /// As if the program had been started anew: nothing of this run is left but what was saved.
    static void Restart();
    /// Where the game may write.
    static const std::string& SaveFolder();
    /// Where the system keeps what this program writes for its player.
    static std::string PlayersFolder(const std::string& program);

    /// Runs the program to its end and returns its exit status.
    static int Run(const Options& options);

    // --- for those who play without hands
    /// One frame of so many seconds, without drawing; in the background only the time goes by.
    static void RunFrame(double seconds);
    static void SetFocus(bool focused);
    static void SetPaused(bool paused);
    /// Tells everybody that the program ends, so that they can save, and disposes them.
    static void Close();
    /// Nothing that this run has made is left.
    static void Clear();
};

}  // namespace engine
