#pragma once

#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

/// A loop that goes on for as long as its weapon wants, and is silent while the game is paused or over.
class HeldSound {
public:
    HeldSound() = default;
    ~HeldSound() { Stop(); }
    HeldSound(const HeldSound&) = delete;
    HeldSound& operator=(const HeldSound&) = delete;

    /// Instead of the one before.
    void Start(Ref<Sound> clip, float volume, float pitch = 1);
    void Stop();
    bool IsRunning() const { return handle.IsValid(); }
    /// In every frame of its owner.
    void FollowPause();

private:
    AudioPlaybackHandle handle;
    bool isPaused = false;
};

}  // namespace Zandrel
