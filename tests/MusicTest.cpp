#include <gtest/gtest.h>

#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/MusicManager.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/weapons/PowerupManager.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

struct Music : Loudspeaker, Round {
    Ref<GameManager> game = GameManager::Instance();

    /// What plays after all fades.
    std::string Later() {
        host.Run(1.5);
        return Heard();
    }
    void Pause(double seconds = 1) {
        game->GamePauseWithPauseScreen();
        host.Run(seconds);
        EXPECT_EQ(Heard(), "");
        game->GameResume();
    }
    static void StartPowerup() { PowerupManager::onPowerupStarted.Raise(); }
    static void EndPowerup() { PowerupManager::onWillEndPowerup.Raise(); }
};

TEST_F(Music, OneTrackPlaysHoweverPowerupsAndPausesFollow) {
    EXPECT_EQ(Later(), "music_round");
    StartPowerup();
    host.Run(0.1);
    Pause();  // while one track gives way to the other
    EXPECT_EQ(Later(), "music_powerup");
    Pause();
    EXPECT_EQ(Later(), "music_powerup");
    EndPowerup();
    host.Run(0.1);
    Pause();
    EXPECT_EQ(Later(), "music_round");
    StartPowerup();
    host.Run(0.1);
    EndPowerup();
    EXPECT_EQ(Later(), "music_round");
}

TEST_F(Music, ASecondChanceGoesOnWhereTheMusicWas) {
    Later();
    Ref<AudioSource> music = World::Find<AudioSource>();
    ASSERT_EQ(music->sound->Name(), "music_round");
    game->GameOver(GameManager::GameOverReason::Lives);
    Later();
    EXPECT_FALSE(music->IsPlaying());
    float before = music->Place();
    DisplayManager::Instance()->RemoveAllPopups();  // with the offer of a second chance
    game->GameRespawn();
    host.Run(0.1);
    EXPECT_TRUE(music->IsPlaying());
    EXPECT_NEAR(music->Place(), before + 0.1f, 0.05f);
}

TEST_F(Music, AWeaponThatHumsIsSilentBehindTheResults) {
    auto hums = [this] { return Later().find("arc_loop") != std::string::npos; };
    Take("electric");
    EXPECT_TRUE(hums());
    game->GameOver(GameManager::GameOverReason::Lives);
    EXPECT_FALSE(hums());
    DisplayManager::Instance()->RemoveAllPopups();
    game->GameRespawn();
    EXPECT_TRUE(hums());
}

TEST_F(Music, ThatOfThePlaygroundGoesOnWhileItsSettingsAreOpen) {
    game->GameEnd();
    SandboxManager::StartSandboxScene(Scenes::Menu, false);
    Later();
    Sounds()->LoopAudioClip(Sound::Named("flame_loop"));
    SandboxManager::Instance()->GamePauseWithSettingScreen();
    EXPECT_EQ(Later(), "music_sandbox");
    SandboxManager::Instance()->GameResume();
    host.Run(0.1);
    EXPECT_NE(Heard().find("flame_loop"), std::string::npos);
}

TEST_F(Music, AMutedOneIsSilentUntilItIsWantedAgain) {
    Ref<MusicManager> music = AudioManager::Instance()->Music();
    game->GameEnd();
    music->UpdateMusic(true);
    engine::Scenes::Load("Menu");
    EXPECT_EQ(Later(), "");
    music->UpdateMusic(false);
    EXPECT_EQ(Later(), "music_menu");
}

}  // namespace
}  // namespace Zandrel
