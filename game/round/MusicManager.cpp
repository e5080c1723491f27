#include "game/round/MusicManager.h"

#include "game/foundation/AppState.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/Playground.h"
#include "game/round/weapons/PowerupManager.h"

namespace Zandrel {

COMPONENT(MusicManager);

namespace {
constexpr float kFadeInAfterUnmuting = 0.5f;
}

// --- one track

void MusicManager::Track::Start(const MusicInfo& music, bool realTime) {
    fade.Kill();  // it may be on its way out
    Remove();
    handle = Sounds()->LoopAudioClip(music.audio, 0, 1, true);
    FadeIn(music, realTime);
}

void MusicManager::Track::FadeIn(const MusicInfo& music, bool realTime) {
    rests = false;
    handle.SetVolume(0);
    fadesTo = music.volume;
    fade = Sounds()->TryFade(handle, music.volume, music.fadeInDuration).InRealTime(realTime);
}

Tween MusicManager::Track::FadeOut(const MusicInfo& music, bool realTime) {
    return fade = Sounds()->TryFade(handle, 0, music.fadeOutDuration).InRealTime(realTime);
}

void MusicManager::Track::FadeOutAndPause(const MusicInfo& music, MusicManager* owner) {
    rests = true;
    FadeOut(music).Then(For(owner, [this] { Sounds()->TryPause(handle); }));
}

void MusicManager::Track::FadeOutAndRemove(const MusicInfo& music, MusicManager* owner, bool realTime) {
    rests = true;
    FadeOut(music, realTime).Then(For(owner, [this] { Remove(); }));
}

void MusicManager::Track::Pause() {
    if (fade.IsRunning()) {
        fade.Kill();
        handle.SetVolume(fadesTo);
    }
    Sounds()->TryPause(handle);
}
void MusicManager::Track::Resume() {
    if (!rests) Sounds()->TryPlay(handle);
}
void MusicManager::Track::Remove() { handle = Sounds()->RemoveAndInvalidate(handle); }

// --- what plays when

void MusicManager::OnCreated() {
    AppState::OnAppStateLoaded.Add(this, &MusicManager::OnAppStateLoaded);
    GameManager::onGameStart.Add(this, &MusicManager::OnGameStart);
    GameManager::onGameOver.Add(this, &MusicManager::OnGameOver);
    GameManager::onGameEnd.Add(this, &MusicManager::OnGameEnd);
    GameManager::onGamePause.Add(this, &MusicManager::OnGamePause);
    GameManager::onGameResume.Add(this, &MusicManager::OnGameResume);
    GameManager::onGameRespawn.Add(this, &MusicManager::OnGameRespawn);
    PowerupManager::onPowerupStarted.Add(this, &MusicManager::OnPowerupStarted);
    PowerupManager::onWillEndPowerup.Add(this, &MusicManager::WillEndPowerup);
    SceneFadeManager::willFadeToScene.Add(this, &MusicManager::WillFadeScene);
    Playground::OnSandboxModeStart.Add(this, &MusicManager::OnSandboxModeStart);
    Playground::OnSandboxClosed.Add(this, &MusicManager::OnSandboxClosed);
}

bool MusicManager::IsValidMenuMusicScenes(Scenes scene) {
    return scene == Scenes::Menu || scene == Scenes::Interlude_NormalModes ||
           scene == Scenes::Interlude_ChallengeModes || scene == Scenes::Interlude_ComboMode;
}

void MusicManager::OnAppStateLoaded() { muteMusic = DataManager::LoadBool(DataManagerKeys::MUTE_MUSIC); }

void MusicManager::OnGameStart() {
    if (!muteMusic) ingame.Start(backgroundMusic);
}
void MusicManager::OnGameOver() {
    if (!muteMusic) ingame.FadeOutAndPause(backgroundMusic, this);
}
void MusicManager::OnGameRespawn() {
    if (muteMusic) return;
    ingame.FadeIn(backgroundMusic);
    ingame.Resume();
}
void MusicManager::OnGamePause() {
    if (muteMusic) return;
    ingame.Pause();
    Sounds()->TryPause(powerup.handle);
}
void MusicManager::OnGameResume() {
    if (muteMusic) return;
    ingame.Resume();
    powerup.Resume();
}
void MusicManager::OnGameEnd() {
    if (muteMusic) return;
    powerup.Remove();
    ingame.Remove();
}

/// It plays on while the settings are open.
void MusicManager::OnSandboxModeStart() {
    if (muteMusic) return;
    sandbox.Start(sandboxBackgroundMusic, true);
    Sounds()->TrySetPauseable(sandbox.handle, false);
}
void MusicManager::OnSandboxClosed() {
    if (!muteMusic) sandbox.FadeOutAndRemove(sandboxBackgroundMusic, this, true);
}

void MusicManager::OnPowerupStarted() {
    if (muteMusic || GameManager::IsInComboMode() || powerup.Plays()) return;
    ingame.FadeOutAndPause(backgroundMusic, this);
    powerup.Start(powerupMusic);
}

void MusicManager::WillEndPowerup() {
    if (muteMusic) return;
    powerup.FadeOutAndRemove(powerupMusic, this);
    ingame.FadeIn(backgroundMusic);
    ingame.Resume();
}

void MusicManager::WillFadeScene(Scenes scene) {
    if (muteMusic) return;
    if (!IsValidMenuMusicScenes(scene)) {
        menu.FadeOutAndRemove(menuAmbientMusic, this, true);
    } else if (!menu.Plays()) {
        menu.Start(menuAmbientMusic, true);
    }
}

void MusicManager::UpdateMusic(bool mute) {
    muteMusic = mute;
    DataManager::Save(mute, DataManagerKeys::MUTE_MUSIC);
    if (Playground::SandboxModeActive) {
        mute ? sandbox.Remove() : OnSandboxModeStart();
    } else if (mute) {
        menu.Remove();
    } else if (!menu.Plays()) {
        MusicInfo soon = menuAmbientMusic;
        soon.fadeInDuration = kFadeInAfterUnmuting;
        menu.Start(soon);
    }
    onMusicUpdated.Raise();
}

}  // namespace Zandrel
