#include "game/foundation/sound/SoundsManager.h"

#include "game/foundation/AppState.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/sound/AudioManager.h"

namespace Zandrel {

COMPONENT(SoundsUI);
COMPONENT(SoundsManager);

namespace {
constexpr int kMaxSfxSources = 24;
constexpr float kIdleTimeout = 30, kPruneInterval = 5;  // seconds
constexpr float kSlowestPitch = 0.01f;
}  // namespace

Ref<engine::Sound> SoundsUI::GetSoundUI(Sound sound) {
    for (const SoundData& data : AudioManager::Instance()->GetSoundsUI()->soundData) {
        if (data.sound == sound) return data.audioClip;
    }
    CLogger::Log("Could not find UI Sound for: " + std::string(NameOf(sound)));
    return {};
}

bool AudioPlaybackHandle::IsValid() const { return manager && manager->IsHandleValid(*this); }
void AudioPlaybackHandle::SetVolume(float volume) {
    if (IsValid()) source->volume = volume;
}

// --- starting

void SoundsManager::OnCreated() {
    AppState::OnAppStateLoaded.Add(this, &SoundsManager::OnAppStateLoaded);
    Every(this, kPruneInterval, kPruneInterval, [this] { PruneIdle(); });
}

void SoundsManager::OnAppStateLoaded() { muteSFX = DataManager::LoadBool(DataManagerKeys::MUTE_SOUNDS); }

AudioPlaybackHandle SoundsManager::PlayAudioClip(Clip clip, float volume, float pitch) {
    return Play(clip, volume, false, pitch, false);
}
/// A pause lets them end: else the click that paused the game would be heard when it goes on.
AudioPlaybackHandle SoundsManager::PlayAudioClip(SoundsUI::Sound sound, float volume) {
    AudioPlaybackHandle handle = PlayAudioClip(SoundsUI::GetSoundUI(sound), volume);
    TrySetPauseable(handle, false);
    return handle;
}
void SoundsManager::PlayAudioClips(const std::vector<Clip>& clips, float volume) {
    for (Clip clip : clips) PlayAudioClip(clip, volume);
}
AudioPlaybackHandle SoundsManager::LoopAudioClip(Clip clip, float volume, float pitch, bool isBackgroundMusic) {
    return Play(clip, volume, true, pitch, isBackgroundMusic);
}

AudioPlaybackHandle SoundsManager::Play(Clip clip, float volume, bool loop, float pitch, bool isBackgroundMusic) {
    if (!clip || (muteSFX && !isBackgroundMusic && !loop)) return {};
    if (!loop && !isBackgroundMusic) TryStealOldestVoice();
    Ref<AudioSource> source = GetPooledAudioSource();
    source->sound = clip;
    source->pitch = pitch;
    source->volume = volume;
    source->loop = loop;
    source->muted = muteSFX && !isBackgroundMusic;
    AudioPlaybackHandle handle;
    handle.manager = this;
    handle.source = source;
    handle.token = nextPlaybackToken++;
    active.push_back({.source = source, .token = handle.token, .isBackgroundMusic = isBackgroundMusic});
    source->Play();
    if (!loop) {
        float seconds = clip->Seconds() / std::max(kSlowestPitch, std::abs(pitch));
        active.back().delayRoutine = After(this, seconds, [this, handle] { TryRemove(handle); });
    }
    return handle;
}

void SoundsManager::TryStealOldestVoice() {
    int count = 0;
    size_t oldest = 0;
    for (size_t i = active.size(); i-- > 0;) {
        if (active[i].isBackgroundMusic || active[i].source->loop) continue;
        count++;
        oldest = i;
    }
    if (count >= kMaxSfxSources) RemoveAudioSource(oldest);
}

Ref<AudioSource> SoundsManager::GetPooledAudioSource() {
    while (!idle.empty()) {
        Ref<AudioSource> source = idle.back().source;
        idle.pop_back();
        if (!source) continue;
        source->object->SetActive(true);
        return source;
    }
    return World::Create("PooledAudioSource", object)->Add<AudioSource>();
}

// --- one playback

const SoundsManager::AudioSourceData* SoundsManager::TryFindData(const AudioPlaybackHandle& handle) const {
    for (const AudioSourceData& data : active) {
        if (data.token == handle.token) return &data;
    }
    return nullptr;
}

void SoundsManager::RemoveAudioSource(size_t index) {
    AudioSourceData data = active[index];
    active.erase(active.begin() + static_cast<std::ptrdiff_t>(index));
    data.delayRoutine.Stop();
    if (!data.source) return;
    KillTweens(data.source);
    data.source->Stop();
    data.source->object->SetActive(false);
    idle.push_back({data.source, Clock::Now()});
}

bool SoundsManager::TryRemove(const AudioPlaybackHandle& handle) {
    const AudioSourceData* data = TryFindData(handle);
    if (data) RemoveAudioSource(static_cast<size_t>(data - active.data()));
    return data;
}
AudioPlaybackHandle SoundsManager::RemoveAndInvalidate(const AudioPlaybackHandle& handle) {
    TryRemove(handle);
    return {};
}
bool SoundsManager::TryPause(const AudioPlaybackHandle& handle) {
    const AudioSourceData* data = TryFindData(handle);
    if (data) data->source->Pause();
    return data;
}
bool SoundsManager::TryPlay(const AudioPlaybackHandle& handle) {
    const AudioSourceData* data = TryFindData(handle);
    if (data) data->source->Play();
    return data;
}
Tween SoundsManager::TryFade(const AudioPlaybackHandle& handle, float resultValue, float duration) {
    const AudioSourceData* data = TryFindData(handle);
    if (!data) return {};
    Ref<AudioSource> source = data->source;
    KillTweens(source);
    return ChangeValue(source, source->volume, resultValue, duration, [source](float v) { source->volume = v; });
}
void SoundsManager::TrySetPauseable(const AudioPlaybackHandle& handle, bool pausable) {
    for (AudioSourceData& data : active) {
        if (data.token == handle.token) data.pausable = pausable;
    }
}

// --- all of them

void SoundsManager::PauseAllSounds(Silence reason) {
    for (AudioSourceData& data : active) {
        bool isSpared = !data.pausable && !(reason == Silence::Advertisement && data.source->loop);
        if (isSpared || (data.stoppedBy.empty() && !data.source->IsPlaying())) continue;
        data.source->Pause();
        data.stoppedBy.insert(reason);
    }
}

void SoundsManager::ContinueAllSounds(Silence reason) {
    for (AudioSourceData& data : active) {
        if (!data.stoppedBy.erase(reason) || !data.stoppedBy.empty()) continue;
        // A tune whose voice another one has taken meanwhile doesn't begin anew.
        Clip clip = data.source->sound;
        if (!data.source->loop) data.source->sound = {};
        data.source->Play();
        data.source->sound = clip;
    }
}

void SoundsManager::StopAllGameplaySounds() {
    for (size_t i = active.size(); i-- > 0;) {
        if (active[i].pausable && !active[i].isBackgroundMusic) RemoveAudioSource(i);
    }
}

void SoundsManager::UpdateAudio(bool muteAudio) {
    muteSFX = muteAudio;
    DataManager::Save(muteAudio, DataManagerKeys::MUTE_SOUNDS);
    for (size_t i = active.size(); i-- > 0;) {
        if (active[i].isBackgroundMusic) continue;
        if (active[i].source->loop) {
            active[i].source->muted = muteAudio;
        } else if (muteAudio) {
            RemoveAudioSource(i);
        }
    }
}

void SoundsManager::PruneIdle() {
    double latest = Clock::Now() - kIdleTimeout;
    std::erase_if(idle, [&](const IdleSource& each) {
        if (each.since >= latest) return false;
        if (each.source) Destroy(each.source->object);
        return true;
    });
}

}  // namespace Zandrel
