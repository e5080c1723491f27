#include <gtest/gtest.h>

#include "game/foundation/sound/AudioManager.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

struct Playbacks : Loudspeaker, Round {
    Ref<SoundsManager> sounds = Sounds();
    Ref<Sound> clip = Sound::Named("victory"), loop = Sound::Named("flame_loop");

    Playbacks() { sounds->StopAllGameplaySounds(); }
    ~Playbacks() override { SoundsManager::muteSFX = false; }
};

TEST_F(Playbacks, TheOldestOneShotGivesWayAndLoopsStay) {
    std::vector<AudioPlaybackHandle> loops, once;
    for (int i = 0; i < 30; i++) loops.push_back(sounds->LoopAudioClip(loop));
    for (int i = 0; i < 25; i++) once.push_back(sounds->PlayAudioClip(clip));
    EXPECT_TRUE(std::all_of(loops.begin(), loops.end(), [](auto& each) { return each.IsValid(); }));
    EXPECT_FALSE(once[0].IsValid());
    EXPECT_TRUE(std::all_of(once.begin() + 1, once.end(), [](auto& each) { return each.IsValid(); }));
}

TEST_F(Playbacks, AHandleKnowsOnlyItsOwn) {
    AudioPlaybackHandle first = sounds->PlayAudioClip(clip, 1, 2);
    host.Run(clip->Seconds() / 2 + 0.1);
    EXPECT_FALSE(first.IsValid());
    AudioPlaybackHandle second = sounds->PlayAudioClip(clip);  // on the same source
    EXPECT_FALSE(sounds->TryRemove(first));
    EXPECT_TRUE(second.IsValid());
}

TEST_F(Playbacks, MutedLoopsCanBeHeardAgainAndOneShotsAreGone) {
    AudioPlaybackHandle once = sounds->PlayAudioClip(clip);
    sounds->UpdateAudio(true);
    EXPECT_FALSE(once.IsValid());
    EXPECT_FALSE(sounds->PlayAudioClip(clip).IsValid());
    sounds->LoopAudioClip(loop);
    auto silent = [this] {
        auto all = World::FindAll<AudioSource>();
        return std::find_if(all.begin(), all.end(), [this](auto& each) { return each->sound == loop; })->Get()->muted;
    };
    EXPECT_TRUE(silent());
    sounds->UpdateAudio(false);
    EXPECT_FALSE(silent());
}

TEST_F(Playbacks, APauseEndsOnlyForThoseThatItStopped) {
    sounds->LoopAudioClip(loop);
    AudioPlaybackHandle paused = sounds->LoopAudioClip(clip), going = sounds->LoopAudioClip(Sound::Named("count_loop"));
    sounds->TryPause(paused);
    sounds->TrySetPauseable(going, false);
    using Silence = SoundsManager::Silence;
    sounds->PauseAllSounds(Silence::Round);
    sounds->PlayAudioClip(SoundsUI::Sound::Click);
    EXPECT_EQ(Heard(), "count_loop click");
    sounds->PauseAllSounds(Silence::Advertisement);
    EXPECT_EQ(Heard(), "click");
    sounds->ContinueAllSounds(Silence::Advertisement);
    sounds->ContinueAllSounds(Silence::FrozenApp);
    EXPECT_EQ(Heard(), "count_loop click") << "the round is still paused";
    sounds->ContinueAllSounds(Silence::Round);
    EXPECT_EQ(Heard().find("victory"), std::string::npos);
    EXPECT_NE(Heard().find("flame_loop"), std::string::npos);
    sounds->TryPlay(paused);
    EXPECT_NE(Heard().find("victory"), std::string::npos);
}

TEST_F(Playbacks, TheClickThatLeavesARoundIsHeard) {
    sounds->LoopAudioClip(loop);
    sounds->PlayAudioClip(clip);
    sounds->PlayAudioClip(SoundsUI::Sound::Click);
    GameManager::Instance()->GameEnd();
    EXPECT_EQ(Heard(), "click");
}

}  // namespace
}  // namespace Zandrel
