#pragma once

#include <set>

#include "game/foundation/sound/SoundsUI.h"

namespace Zandrel {

class SoundsManager;

/// Names one playback. Once that has ended, it does nothing any more, whatever its source plays by then.
class AudioPlaybackHandle {
public:
    bool IsValid() const;
    void SetVolume(float volume);

private:
    friend class SoundsManager;
    Ref<SoundsManager> manager;
    Ref<AudioSource> source;
    uint32_t token = 0;
};

/// Every sound of the game, music included, plays through this pool of sources. At most 24 one-shots play at once:
/// the oldest gives way.
class SoundsManager : public Component {
public:
    using Clip = Ref<engine::Sound>;

    // --- one-shots; muted ones aren't played at all
    AudioPlaybackHandle PlayAudioClip(Clip clip, float volume = 1, float pitch = 1);
    AudioPlaybackHandle PlayAudioClip(SoundsUI::Sound sound, float volume = 1);
    void PlayAudioClips(const std::vector<Clip>& clips, float volume = 1);

    // --- loops; muted ones play silently, so that they can be heard again
    AudioPlaybackHandle LoopAudioClip(Clip clip, float volume = 1, float pitch = 1, bool isBackgroundMusic = false);

    // --- one playback; false if it has ended
    bool IsHandleValid(const AudioPlaybackHandle& handle) const { return TryFindData(handle) != nullptr; }
    bool TryRemove(const AudioPlaybackHandle& handle);
    /// For handles that are kept: handle = RemoveAndInvalidate(handle).
    AudioPlaybackHandle RemoveAndInvalidate(const AudioPlaybackHandle& handle);
    bool TryPause(const AudioPlaybackHandle& handle);
    bool TryPlay(const AudioPlaybackHandle& handle);
    /// On game time; an earlier fade of the same playback ends without its completion.
    Tween TryFade(const AudioPlaybackHandle& handle, float resultValue, float duration);
    void TrySetPauseable(const AudioPlaybackHandle& handle, bool pausable);

    // --- all of them
    /// Who wants it. Each ends only his own: what several have stopped goes on after the last. An advertisement also
    /// silences loops that no pause stops.
    enum class Silence { Round, Playground, Advertisement, FrozenApp };
    void PauseAllSounds(Silence reason);
    void ContinueAllSounds(Silence reason);
    void StopAllGameplaySounds();  ///< all but music, and the click that leads out of the game
    void UpdateAudio(bool muteAudio);
    static inline PerRun<bool> muteSFX = false;

protected:
    void OnCreated() override;

private:
    struct AudioSourceData {
        Ref<AudioSource> source;
        uint32_t token;
        bool isBackgroundMusic;
        bool pausable = true;
        std::set<Silence> stoppedBy;
        Routine delayRoutine;  // takes a one-shot back when it has ended
    };
    AudioPlaybackHandle Play(Clip clip, float volume, bool loop, float pitch, bool isBackgroundMusic);
    void TryStealOldestVoice();
    Ref<AudioSource> GetPooledAudioSource();
    void RemoveAudioSource(size_t index);
    const AudioSourceData* TryFindData(const AudioPlaybackHandle& handle) const;
    void PruneIdle();
    void OnAppStateLoaded();
    EDITOR_FIELDS(SoundsManager, Component)

    struct IdleSource {
        Ref<AudioSource> source;
        double since;
    };
    std::vector<AudioSourceData> active;  // by their start
    std::vector<IdleSource> idle;         // the last released one is taken first
    uint32_t nextPlaybackToken = 1;
};

}  // namespace Zandrel
