#pragma once

#include <functional>

namespace engine {

/// Brings the answers of other threads to the game, which itself runs on one.
class MainThread {
public:
    using Answer = std::function<void()>;

    /// Calls the function at the beginning of the next frame, never inside this call. From any thread.
    static void Post(Answer answer);

    /// Does the work on another thread and calls the answer that it returns at the beginning of a later frame.
    /// A run without hands waits for all work before each frame and gets the answers in the order in which the work was
    /// given, so that it repeats exactly. A restart drops what is under way.
    static void Work(std::function<Answer()> work);
    /// For work that takes long: false once nobody waits for its answer any more.
    static bool IsWanted();

    // --- for the frame loop
    static void RunAnswers();
    static void Clear();
    /// Waits for the threads.
    static void End();
};

}  // namespace engine
