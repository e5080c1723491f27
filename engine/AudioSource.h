#pragma once

#include "engine/Component.h"
#include "engine/Sound.h"

namespace engine {

/// Plays one sound at a time, in each frame as its values say.
class AudioSource : public Component {
public:
    Ref<Sound> sound;  ///< the next one
    float volume = 1;
    float pitch = 1;  ///< also its speed
    bool loop = false;
    bool muted = false;  ///< it goes on unheard

    /// Begins it, or goes on where it was paused; nothing while it plays.
    void Play();
    void Pause();
    void Stop();
    /// Ends by itself with a sound that doesn't loop, or when too many of the same sound are played.
    bool IsPlaying() const;
    float Place() const;  ///< in what is played or paused, in seconds

protected:
    void OnDeactivated() override;

private:
    friend class SoundDevice;
    friend class Voice;
    EDITOR_FIELDS(AudioSource, Component, sound, volume, pitch, loop)

    class Voice* voice = nullptr;  // while it plays or is paused
};

}  // namespace engine
