#pragma once

#include "engine/Component.h"
#include "engine/Sound.h"

namespace engine {

/// Plays one sound at a time.
class AudioSource : public Component {
public:
    Ref<Sound> sound;  ///< the next one

    /// Begins it, or goes on where it was paused; nothing while it plays.
    void Play();
    void Pause();
    void Stop();
    /// Ends by itself with a sound that doesn't loop, or when too many of the same sound are played.
    bool IsPlaying() const;
    float Place() const;  ///< in what is played or paused, in seconds

    float Volume() const { return volume; }
    void SetVolume(float share);
    float Pitch() const { return pitch; }
    void SetPitch(float factor);  ///< also its speed
    bool Loops() const { return loop; }
    void SetLoop(bool on);
    bool IsMuted() const { return muted; }
    void SetMuted(bool on);  ///< it goes on unheard

protected:
    void OnDeactivated() override;

private:
    friend class SoundDevice;
    friend class Voice;
    float volume = 1, pitch = 1;
    bool loop = false, muted = false;
    EDITOR_FIELDS(AudioSource, Component, sound, volume, pitch, loop)

    class Voice* voice = nullptr;  // while it plays or is paused
};

}  // namespace engine
