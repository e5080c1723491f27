#pragma once

#include <string>

#include "engine/Component.h"

namespace engine {

/// A rendered sound or piece of music by its name, with what its recipe says of its playing: loudness, variants,
/// how many may run at once.
class Sound final : public Referable {
public:
    static Ref<Sound> Named(const std::string& name);
    const std::string& Name() const { return name; }
    float Seconds() const;  ///< of its first variant

private:
    std::string name;
    friend class SoundDevice;
};

/// Plays one sound at a time.
class AudioSource : public Component {
public:
    Ref<Sound> sound;

    void Play();  ///< from the beginning, or on from where it was paused
    void Pause();
    void Stop();
    bool IsPlaying() const;

    float Volume() const { return volume; }
    void SetVolume(float share);
    float Pitch() const { return pitch; }
    void SetPitch(float factor);  ///< also its speed
    bool Loops() const { return loop; }
    void SetLoop(bool on);
    bool IsMuted() const { return muted; }
    void SetMuted(bool on);

protected:
    void OnDeactivated() override;
    void OnDisposed() override;

private:
    friend class SoundDevice;
    float volume = 1, pitch = 1;
    bool loop = false, muted = false;
    EDITOR_FIELDS(AudioSource, Component, sound, volume, pitch, loop)
};

/// The loudspeaker: a master level with a limiter behind it. Complete but silent where there is none.
class SoundDevice {
public:
    static void SetLevel(float share);

    // --- for the frame loop
    static void Begin(bool silent);
    static void RunFrame(double seconds);
    static void SetPaused(bool paused);
    static void Clear();
    static void End();
};

}  // namespace engine
