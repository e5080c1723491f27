#include "engine/Voice.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <algorithm>

#include "engine/Clock.h"
#include "engine/SoundDevice.h"

namespace engine {
namespace {

constexpr float kMostGain = 8;
constexpr double kFade = 0.03;  // seconds; OpenAL itself turns down within a few of them

}  // namespace

Voice::Voice() {
    alGenSources(1, &source);
    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(source, AL_MAX_GAIN, kMostGain);
}

Voice::~Voice() { alDeleteSources(1, &source); }

void Voice::Begin(AudioSource& by) {
    owner = &by;
    sound = by.sound.Get();
    buffer = &sound->NextVariant();
    began = Clock::RealNow();
    paused = started = false;
    louder = 1;
    Start();
}

/// As soon as its samples are there.
void Voice::Start() {
    if (!buffer->Id()) return;
    started = true;
    alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer->Id()));
    Update();
    if (!paused) alSourcePlay(source);
}

void Voice::Update() {
    bool heard = owner && !owner->muted && !paused;
    float gain = heard ? std::max(0.0f, owner->volume) * sound->gain * louder : 0;
    if (sound->isMusic) gain *= SoundDevice::MusicLevel();
    alSourcef(source, AL_GAIN, gain);
    if (!owner) return;
    alSourcef(source, AL_PITCH, std::max(std::abs(owner->pitch), 0.01f));
    alSourcei(source, AL_LOOPING, owner->loop);
}

void Voice::SetPaused(bool on) {
    paused = on;
    ends = Clock::RealNow() + kFade;
    if (!started) return;
    Update();
    if (!on && State() != AL_PLAYING) alSourcePlay(source);
}

void Voice::LetGo() {
    if (owner) owner->voice = nullptr;
    owner = nullptr;
    ends = Clock::RealNow() + kFade;
}

bool Voice::RunFrame() {
    if (!started) {
        if (owner) Start();
        return owner != nullptr;
    }
    Update();
    bool fades = Clock::RealNow() < ends;
    if (!owner) return fades;
    int state = State();
    if (paused && !fades && state == AL_PLAYING) alSourcePause(source);
    return state != AL_STOPPED;
}

int Voice::State() const {
    ALint state;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state;
}

void Voice::End() {
    if (owner) owner->voice = nullptr;
    owner = nullptr;
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, 0);
}

float Voice::Place() const {
    float now = 0;
    if (started) alGetSourcef(source, AL_SEC_OFFSET, &now);
    return now;
}

}  // namespace engine
