#pragma once

#include "engine/AudioSource.h"

namespace engine {

/// The loudspeaker: mixes all that is played and keeps the sum below the full scale. Where there is none, sounds end on
/// the run's own clock all the same.
class SoundDevice {
public:
    /// The loudness of everything, 0 to 1.
    static void SetLevel(float share);
    /// What is left of the music under the sounds that hush it.
    static float MusicLevel();

    // --- for the frame loop
    /// `silent`: without the machine's sound card, as in a run without hands.
    static void Begin(bool silent);
    static void RunFrame(double seconds);
    static void SetPaused(bool paused);
    /// Ends all that is played or being loaded.
    static void Clear();
    static void End();

private:
    friend class AudioSource;
    friend class Voice;
    /// A voice for what the source wants to play; null where the rules of its sound leave it out.
    static Voice* Start(AudioSource& source);
    static bool JoinsRunning(const Sound& sound);
    static void MakeRoomFor(const Sound& sound);
    static void Retire(size_t number);
    static void RunHush(double seconds);
};

}  // namespace engine
