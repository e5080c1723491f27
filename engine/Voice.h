#pragma once

#include "engine/AudioSource.h"

namespace engine {

/// One sound that is being heard, through one source of OpenAL. It belongs to the AudioSource that plays it, and fades
/// out without one.
class Voice {
public:
    Voice();
    ~Voice();
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    /// Plays the sound of its new owner as soon as its samples are there.
    void Begin(AudioSource& by);
    /// It fades before it stands still, so that nothing clicks.
    void SetPaused(bool on);
    float Place() const;

    /// Parts from its owner; what is still heard fades, so that nothing clicks.
    void LetGo();
    /// False when it is over.
    bool RunFrame();
    /// Silent at once, and ready for another sound.
    void End();

    AudioSource* owner = nullptr;
    Sound* sound = nullptr;
    double began = 0;
    bool paused = false;
    float louder = 1;  ///< for those that were left out because they came too close behind it

private:
    void Start();
    void Update();
    int State() const;

    unsigned source = 0;
    SoundBuffer* buffer = nullptr;
    bool started = false;
    double ends = 0;  // when its fade is over
};

}  // namespace engine
