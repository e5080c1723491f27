#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "engine/Packs.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/gameover/GameOverScreen.h"
#include "game/round/CameraZoom.h"
#include "game/round/ComboCountManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/LivesManager.h"
#include "game/round/Popup.h"
#include "game/round/RespawnManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/hud/ComboDisplay.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

struct RoundEvents : Round {
    std::string told;
    void Listen() {
        const std::pair<const char*, StaticEvent<>*> events[]{
            {"start", &GameManager::onGameStart},     {"pause", &GameManager::onGamePause},
            {"resume", &GameManager::onGameResume},   {"over", &GameManager::onGameOver},
            {"respawn", &GameManager::onGameRespawn}, {"end", &GameManager::onGameEnd}};
        for (auto [name, event] : events) event->Add(Always([this, name = name] { told += std::string(name) + " "; }));
    }
    /// Also the turns of boxes.
    void ListenToAll() {
        Listen();
        auto tell = [this](const char* what) {
            return Always([this, what](auto&&...) { told += std::string(what) + " "; });
        };
        WeaponManager::onWeaponCreated.Add(tell("weapon"));
        WeaponManager::OnDefaultWeaponCreated.Add(tell("ready"));
        BoxSpawnManager::onWaveInitialized.Add(tell("wave"));
        BoxSpawner::onBeforeBoxThrown.Add(tell("throw"));
        BoxSpawnManager::onBoxSpawned.Add(tell("flies"));
        BoxSpawnManager::onBoxDestroyed.Add(tell("gone"));
        ComboCountManager::onComboChanged.Add(tell("combo"));
        ScoreManager::onIngameScoreChanged.Add(tell("score"));
        Box::onBoxDestroyed.Add(tell("died"));
        LivesManager::onLiveRemoved.Add(tell("life"));
    }
    static bool IsOverScreenShowing() { return DisplayManager::Instance()->IsPopupOfTypeShowing<GameOverScreen>(); }
};

TEST_F(RoundEvents, ComeInTheirOrderAndOnlyOnce) {
    Listen();
    engine::Scenes::Load("ClassicGameMode");
    for (int i = 0; i < 2000 && told.empty(); i++) host.Frame();
    Ref<GameManager> round = GameManager::Instance();
    App::SetFocus(false);
    App::SetFocus(true);
    EXPECT_FALSE(GameManager::GameRunning);
    EXPECT_EQ(Clock::TimeScale(), 0);
    round->GameResume();
    round->GameOver(GameManager::GameOverReason::Lives);
    round->GameOver(GameManager::GameOverReason::Lives);
    host.Run(0.9);
    EXPECT_FALSE(IsOverScreenShowing());
    host.Run(0.2);
    EXPECT_TRUE(IsOverScreenShowing());
    round->GameRespawn();
    EXPECT_TRUE(GameManager::GameRunning);
    round->GameOver(GameManager::GameOverReason::Ammunition);
    round->GameEnd();
    EXPECT_EQ(told, "start pause resume over respawn over end ");
}

TEST_F(RoundEvents, ClosingTheProgramLosesNoRound) {
    Gun()->GetAmmunition()->SetBulletLimit(1);
    Gun()->ForceFireShot();
    Listen();
    App::Close();  // with the last shot in the air
    EXPECT_EQ(told, "");
}

TEST_F(RoundEvents, OfBoxesComeInTheirOrder) {
    ListenToAll();
    engine::Scenes::Load("ClassicGameMode");
    for (int i = 0; i < 2000 && told.find("flies") == std::string::npos; i++) host.Frame();
    EXPECT_EQ(std::exchange(told, ""), "weapon ready start wave throw flies ");

    Ref<Box> box = BoxSpawnManager::Instance()->BoxesInAir().front();
    BoxSpawnManager::Instance()->PreventNextWave = true;
    Gun()->GetAmmunition()->onBulletCountChanged.Add(Always([this] { told += "bullet "; }));
    box->object->SetPosition(Gun()->ShotPoint()->Position() + Vec2{3, 0});
    box->PhysicsBody()->SetVelocity({});
    Gun()->ForceFireShot();
    host.Run(0.3);
    EXPECT_EQ(std::exchange(told, ""), "bullet bullet gone combo score died ") << "the second one came back";

    Throw({0, -7});
    host.Run(0.1);
    EXPECT_EQ(told, "flies combo life gone ") << "who falls hasn't died";
}

TEST_F(Round, ARecordIsKeptAgainAfterASecondChance) {
    using Keys = DataManagerKeys;
    Ref<GameManager> round = GameManager::Instance();
    ScoreManager::AddScore(50);
    round->GameOver(GameManager::GameOverReason::Lives);
    EXPECT_EQ(DataManager::LoadInt(Keys::GAMEMODE_CLASSIC_HIGHSCORE), 50);
    EXPECT_EQ(DataManager::LoadString(Keys::GAMEMODE_CLASSIC_HIGHSCORE_WEAPON_TAG), "pistol01");
    round->GameRespawn();
    EXPECT_FALSE(RespawnManager::Instance()->CanAdRespawn());
    ScoreManager::AddScore(10);
    round->GameEnd();
    EXPECT_EQ(DataManager::LoadInt(Keys::GAMEMODE_CLASSIC_HIGHSCORE), 60);
}

TEST_F(Round, PausesWhenTheComputerFallsAsleep) {
    host.Frame(3600);
    EXPECT_TRUE(GameManager::IsPaused);
}

TEST_F(Round, ARecordIsKeptWhenTheProgramIsClosed) {
    ScoreManager::AddScore(50);
    DataManager::SaveSavefile();
    EXPECT_EQ(DataManager::LoadInt(DataManagerKeys::GAMEMODE_CLASSIC_HIGHSCORE), 50);
}

TEST_F(RoundEvents, AWeaponThatDoesntLoadIsToldAndNoBoxesCome) {
    std::string why;
    GameManager::onGameFaulty.Add(Always([&why](const std::string& reason) { why = reason; }));
    Packs::FailNext("weapons/revolver/plain", 10);
    Ref<WeaponData> revolver = Content::Find<WeaponData>("catalogue/weapons/revolver#revolver");
    revolver->SaveAsUnlocked();
    revolver->SaveAsSelected();
    GameManager::Instance()->GameEnd();
    engine::Scenes::Load("ClassicGameMode");
    host.Run(10);
    EXPECT_NE(why, "");
    EXPECT_TRUE(GameManager::GameFaulty);
    EXPECT_TRUE(BoxSpawnManager::Instance()->BoxesInAir().empty());
    Packs::FailNext("weapons/revolver/plain", 0);

    GameManager::Instance()->GamePauseWithPauseScreen();
    GameManager::Instance()->GameResume();
    EXPECT_FALSE(GameManager::GameRunning) << "a round that never started can't go on";
}

TEST_F(Round, ASecondChanceWaitsForWhoLooksAway) {
    Ref<GameManager> round = GameManager::Instance();
    round->GameOver(GameManager::GameOverReason::Lives);
    App::SetFocus(false);
    round->GameRespawn();
    EXPECT_TRUE(GameManager::IsPaused);
    int popups = DisplayManager::Instance()->NumberOfPopupsShowing();
    round->GamePauseWithPauseScreen();
    EXPECT_EQ(DisplayManager::Instance()->NumberOfPopupsShowing(), popups) << "one pause screen is enough";
    App::SetFocus(true);
    round->GameResume();
    EXPECT_TRUE(GameManager::GameRunning);
}

TEST_F(Round, EveryMissSaysSo) {
    auto miss = [this] {
        Throw({0, -7});
        host.Run(0.1);
        std::vector<Ref<TextPopup>> shown = World::FindAll<TextPopup>();
        return shown.empty() ? "" : shown.front()->object->FindInChildren<Label>()->Text();
    };
    std::string words = miss();
    EXPECT_NE(words, "");
    host.Run(3);
    EXPECT_EQ(miss(), words) << "it is used again";
}

TEST_F(Round, ANewLayoutHoldsAlsoForARunningZoom) {
    Ref<CameraZoom> zoom = CameraZoom::Instance();
    zoom->ShortZoom(4, 0.2f);
    host.Run(0.3);
    GameSceneSettingsManager::Instance()->ChangeGameSceneSettingsPowerupEvolution();
    host.Run(0.3);
    EXPECT_EQ(zoom->InitialCameraSize(), 6);
    EXPECT_EQ(Camera::Main()->size, 6);
}

TEST_F(Round, AComboThatBeginsWhileTheLastOneLeavesIsShown) {
    Ref<ComboDisplay> plate = World::FindAll<ComboDisplay>(true).front();
    plate->Show();
    host.Run(0.5);
    plate->Hide();
    host.Run(0.05);
    plate->Show();
    host.Run(1);
    EXPECT_TRUE(plate->object->IsActive());
}

}  // namespace
}  // namespace Zandrel
