// What a round shows of itself, while it runs and once it is over.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Image.h"
#include "engine/Label.h"
#include "game/collection/balances/GoldManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/widgets/Hints.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/gameover/AdButtonRespawn.h"
#include "game/menu/gameover/GameOverScreen.h"
#include "game/menu/rewards/BalancesRow.h"
#include "game/menu/rewards/CurrencyDisplay.h"
#include "game/round/LivesManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/hud/MissedDisplay.h"
#include "game/round/hud/ScoreLabel.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using testing::ElementsAre;

struct RoundOver : Round {
    std::vector<GameOverScreen::State> states;

    RoundOver() {
        GameOverScreen::OnStateChanged.Add(Always([this](GameOverScreen::State state) { states.push_back(state); }));
    }
    void End() {
        states.clear();
        GameManager::Instance()->GameOver(GameManager::GameOverReason::Lives);
    }
    void Until(GameOverScreen::State state) {
        for (int i = 0; i < 3000 && (states.empty() || states.back() != state); i++) host.Frame();
    }
    static std::string Marks() {
        std::string marks;
        for (Ref<MissedDisplayIndicator> each : World::FindAll<MissedDisplayIndicator>()) {
            marks += each->object->Find<Image>()->colour.g < 0.5f ? 'x' : 'o';
        }
        return marks;
    }
};

TEST_F(RoundOver, TheScoreCountsUpAndLostLivesRedden) {
    Ref<Label> score = World::Find<ScoreLabel>()->object->FindInChildren<Label>();
    ScoreManager::AddScore(500);
    host.Frame(1 / 60.0);
    EXPECT_EQ(score->Text(), "16") << "half a second for the whole way";
    host.Run(1);
    EXPECT_EQ(score->Text(), "500");

    for (const char* marks : {"xoo", "xxo"}) {
        LivesManager::Instance()->RemoveLive();
        host.Run(1);
        EXPECT_EQ(Marks(), marks);
    }
    LivesManager::Instance()->ResetLives();
    host.Run(1);
    EXPECT_EQ(Marks(), "ooo");
}

TEST_F(RoundOver, AlsoWhenThePauseLeadsToTheShop) {
    GameManager::Instance()->GamePauseWithPauseScreen();
    MenuScreenTabManager::LeadToShop(Shop::Section::Gold);
    host.Run(1);
    EXPECT_TRUE(GameManager::GameEnded);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST_F(RoundOver, OffersOneSecondChanceAndCountsWhatWasEarned) {
    using enum GameOverScreen::State;
    int before = GoldManager::Instance()->Value();
    GoldManager::Instance()->AddValueIngame(40);
    End();
    Until(AdRespawn);
    Ref<CurrencyDisplay> gold = BalancesRow::Gold();
    auto shown = [gold] { return gold->object->FindInChildren<Label>()->Text(); };
    EXPECT_EQ(shown(), std::to_string(before)) << "it comes later";
    DisplayManager::Instance()->CreateTextPopup("", true);  // where an advertisement pays late, an offer may be open
    World::Find<GameOverScreen>()->Respawn();
    host.Run(4);
    EXPECT_TRUE(GameManager::IsPlaying() && !DisplayManager::Instance()->IsPopupShowing());
    EXPECT_EQ(LivesManager::Instance()->CurrentLives(), LivesManager::MAX_LIVES);

    End();
    Until(Navigation);
    EXPECT_THAT(states, ElementsAre(Score, Animations, Popups, InterstitialAd, Navigation));
    host.Run(1);
    EXPECT_EQ(shown(), std::to_string(before + 40));
}

TEST_F(RoundOver, ASecondChanceCanBeTakenInTheLastMoment) {
    End();
    Until(GameOverScreen::State::AdRespawn);
    host.Run(1);
    Ref<Stopwatch> time = World::Find<Stopwatch>();
    World::Find<AdButtonRespawn>()->ButtonPressed();
    time->OnExpire();
    EXPECT_EQ(states.back(), GameOverScreen::State::AdRespawn);
}

}  // namespace
}  // namespace Zandrel
