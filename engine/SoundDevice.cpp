#include "engine/SoundDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>
#include <cmath>
#include <memory>

#include "engine/Clock.h"
#include "engine/Voice.h"

namespace engine {
namespace {

constexpr int kRate = 44100;
constexpr float kHeadroom = 0.63f;                   // -4 dB, before the limiter
constexpr int kMostOnce = 24;                        // sounds that don't loop
constexpr double kTooClose = 0.03;                   // seconds: two of the same sound would be heard as one
constexpr float kLouder = 1.26f;                     // 2 dB
constexpr float kMostLouder = 1.6f;                  // 4 dB, however many come together
constexpr double kHushing = 0.08, kReturning = 0.4;  // seconds in which the music goes down and comes back

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
LPALCRENDERSAMPLESSOFT renderSilently = nullptr;  // null with a sound card
double owedSamples = 0;                           // to the silent device
std::vector<std::unique_ptr<Voice>> playing, idle;
float hushed = 0;  // by how many dB the music is lowered now

}  // namespace

// --- playing

Voice* SoundDevice::Start(AudioSource& source) {
    if (!device) return nullptr;
    Sound& sound = *source.sound;
    if (!source.loop) {
        if (JoinsRunning(sound)) return nullptr;
        MakeRoomFor(sound);
    }
    if (idle.empty()) idle.push_back(std::make_unique<Voice>());
    playing.push_back(std::move(idle.back()));
    idle.pop_back();
    playing.back()->Begin(source);
    return playing.back().get();
}

/// Two of the same sound at almost the same time are one that is a little louder.
bool SoundDevice::JoinsRunning(const Sound& sound) {
    for (auto& voice : playing) {
        bool same = voice->sound == &sound && voice->owner && !voice->owner->loop;
        if (!same || Clock::RealNow() - voice->began >= kTooClose) continue;
        voice->louder = std::min(voice->louder * kLouder, kMostLouder);
        return true;
    }
    return false;
}

/// The oldest gives way where there are too many of the same sound or in all, and any tune to the next. Loops stay.
void SoundDevice::MakeRoomFor(const Sound& sound) {
    int all = 1, same = 1;
    for (size_t i = playing.size(); i-- > 0;) {
        Voice& voice = *playing[i];
        if (!voice.owner || voice.owner->loop) continue;
        all++;
        if (voice.sound == &sound) same++;
        bool tooMany = all > kMostOnce || (voice.sound == &sound && same > sound.mostVoices);
        if (tooMany || (sound.hush > 0 && voice.sound->hush > 0)) voice.LetGo();
    }
}

float SoundDevice::MusicLevel() { return std::pow(10.0f, -hushed / 20); }

void SoundDevice::RunHush(double seconds) {
    float wanted = 0;
    for (auto& voice : playing) {
        bool heard = voice->owner && !voice->paused && !voice->owner->muted;
        if (heard) wanted = std::max(wanted, voice->sound->hush);
    }
    double time = wanted > hushed ? kHushing : kReturning;
    hushed = Lerp(hushed, wanted, static_cast<float>(1 - std::exp(-seconds / time)));
}

void SoundDevice::RunFrame(double seconds) {
    if (!device) return;
    if (renderSilently) {
        static std::vector<float> unheard(2 * kRate);
        owedSamples = std::min(owedSamples + seconds * kRate, static_cast<double>(kRate));
        auto samples = static_cast<int>(owedSamples);
        renderSilently(device, unheard.data(), samples);
        owedSamples -= samples;
    }
    RunHush(seconds);
    for (size_t i = 0; i < playing.size(); i++) {
        if (!playing[i]->RunFrame()) Retire(i--);
    }
}

void SoundDevice::Retire(size_t number) {
    Voice& voice = *playing[number];
    voice.End();
    idle.push_back(std::move(playing[number]));
    playing.erase(playing.begin() + static_cast<long>(number));
    bool last = std::none_of(playing.begin(), playing.end(), [&](auto& other) { return other->sound == voice.sound; });
    if (voice.sound->isMusic && last) voice.sound->Unload();  // too large to be kept
}

// --- the device

void SoundDevice::Begin(bool silent) {
    if (device) return;
    constexpr int kStereo[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT};
    std::vector<int> wishes{ALC_FREQUENCY, kRate,     ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE,
                            ALC_HRTF_SOFT, ALC_FALSE, ALC_MAX_AUXILIARY_SENDS, 0};
    if (!silent) device = alcOpenDevice(nullptr);
    if (!device) {
        auto open =
            reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
        renderSilently = reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
        device = open(nullptr);
        wishes.insert(wishes.end(), std::begin(kStereo), std::end(kStereo));
    }
    SoundBuffer::silent = renderSilently != nullptr;
    wishes.push_back(0);
    context = alcCreateContext(device, wishes.data());
    alcMakeContextCurrent(context);
    SetLevel(1);
}

void SoundDevice::SetLevel(float share) { alListenerf(AL_GAIN, share * kHeadroom); }

void SoundDevice::SetPaused(bool paused) {
    if (!device || renderSilently) return;
    const char* name = paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
    reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, name))(device);
}

void SoundDevice::Clear() {
    if (!device) return;
    while (!playing.empty()) Retire(playing.size() - 1);
    Sound::UnloadAll();
    hushed = 0;
}

void SoundDevice::End() {
    if (!device) return;
    Clear();
    idle.clear();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
    device = nullptr;
    renderSilently = nullptr;
}

}  // namespace engine
