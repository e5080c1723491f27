#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Event.h"

namespace engine {

/// Which scenes are loaded. A load begins with the next frame, never inside the call that asks for it:
/// the old scenes are disposed, each with a notice, then the new one is created, announced and started.
class Scenes {
public:
    /// A load that was asked for.
    struct Loading {
        bool done = false;
    };

    /// By its number in scenes/index.
    static std::shared_ptr<const Loading> Load(int buildIndex);
    static std::shared_ptr<const Loading> Load(const std::string& name);
    /// Beside the scenes that are there.
    static std::shared_ptr<const Loading> LoadAdditive(int buildIndex);

    static int ActiveIndex();  ///< -1 before the first
    static const std::string& ActiveName();
    static bool IsLoading();
    /// In which the world is drawn, from back to front.
    static const std::vector<std::string>& Layers();

    static inline StaticEvent<int> onUnloaded;  ///< all of that scene is disposed
    static inline StaticEvent<int> onLoaded;    ///< all of it is created, nothing started yet

    // --- for the frame loop
    static void RunLoads();
    static void Clear();
};

}  // namespace engine
