#pragma once

#include "game/foundation/Scenes.h"
#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

/// Plays the menu's, the round's, the power-ups' and the sandbox's music, one fading into the other.
class MusicManager : public Component {
public:
    struct MusicInfo {
        Ref<engine::Sound> audio;
        float volume = 1;
        float fadeInDuration = 0, fadeOutDuration = 0;  // seconds
        RECORD_FIELDS(MusicInfo, audio, volume, fadeInDuration, fadeOutDuration)
    };

    void UpdateMusic(bool mute);
    static inline StaticEvent<> onMusicUpdated;
    static inline PerRun<bool> muteMusic = false;
    static bool IsValidMenuMusicScenes(Scenes scene);

protected:
    void OnCreated() override;

private:
    /// A track that plays, pauses or is silent. A new fade takes the place of the one under way.
    class Track {
    public:
        /// And isn't on its way out.
        bool Plays() const { return handle.IsValid() && !rests; }
        void Start(const MusicInfo& music, bool realTime = false);
        void FadeIn(const MusicInfo& music, bool realTime = false);
        Tween FadeOut(const MusicInfo& music, bool realTime = false);
        void FadeOutAndPause(const MusicInfo& music, MusicManager* owner);
        void FadeOutAndRemove(const MusicInfo& music, MusicManager* owner, bool realTime = false);
        void Pause();
        void Resume();
        void Remove();
        AudioPlaybackHandle handle;

    private:
        Tween fade;
        float fadesTo = 0;
        bool rests = false;  // another track plays in its place, or soon will
    };

    void OnAppStateLoaded();
    void OnGameStart();
    void OnGameOver();
    void OnGameEnd();
    void OnGamePause();
    void OnGameResume();
    void OnGameRespawn();
    void OnSandboxModeStart();
    void OnSandboxClosed();
    void OnPowerupStarted();
    void WillEndPowerup();
    void WillFadeScene(Scenes scene);

    MusicInfo backgroundMusic, sandboxBackgroundMusic, powerupMusic, menuAmbientMusic;
    EDITOR_FIELDS(MusicManager, Component, backgroundMusic, sandboxBackgroundMusic, powerupMusic, menuAmbientMusic)

    Track ingame, sandbox, powerup, menu;
};

}  // namespace Zandrel
