#include "game/round/GameManager.h"

#include "engine/App.h"
#include "game/collection/RewardPopup.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/collection/goals/ChallengeMedalsManager.h"
#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/online/GameServicesManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/ChallengeModes.h"
#include "game/round/CountdownOverlay.h"
#include "game/round/Lesson.h"
#include "game/round/Playground.h"
#include "game/round/weapons/PowerupManager.h"
#include "game/round/weapons/WeaponManager.h"
#include "services/Ads.h"

namespace Zandrel {

COMPONENT(GameManager);

namespace {
constexpr float kGameOverScreenDelay = 1;
}  // namespace

bool GameManager::IsPlaying() {
    bool learns = Lesson::TutorialActiveOrWillBeActive && !Lesson::PreventInput;
    return GameRunning || learns || Playground::SandboxModePaused;
}

// --- begin

void GameManager::OnCreated() {
    Singleton::OnCreated();
    ActiveGamemode = gamemode;
    if (gamemode == Gamemode::None) CLogger::LogError("No gamemode set in GameManager!");
    // Whichever way leads out.
    if (!IsInSandbox()) SceneFadeManager::willFadeToScene.Add(For(this, [this](Scenes) { GameEnd(); }));
    ChallengeMedalsManager::onMedalCompleted.Add(
        For(this, [this](Scenes, MedalType medal) { earnedMedalsThisSession.push_back(static_cast<int>(medal)); }));
}

void GameManager::OnStarted() {
    if (IsInSandbox() || Lesson::TutorialActiveOrWillBeActive) return;  // the lesson starts the round when it is over
    if (WeaponManager::Instance()->DefaultWeaponCustomization()) return GameStart();
    WeaponManager::OnDefaultWeaponCreated.Add(this, &GameManager::GameStart);
}

void GameManager::OnDisposed() { GameFaulty = false; }

void GameManager::GameStart() {
    WeaponManager::OnDefaultWeaponCreated.Remove(this, &GameManager::GameStart);
    GameEnded = false;
    gameOverReason = GameOverReason::None;
    earnedMedalsThisSession.clear();
    GoldManager::Instance()->ResetIngameValue();
    EvolutionTokenManager::Instance()->ResetIngameValue();
    if (ChallengeManager::Instance()) ChallengeManager::Instance()->Freeze();
    Run(onGameStart);
}

void GameManager::Run(StaticEvent<>& announced) {
    GameRunning = true;
    IsPaused = false;
    announced.Raise();
    if (!App::HasFocus()) GamePauseWithPauseScreen();
}

// --- game over and second chance

void GameManager::CheckGameOver(GameOverReason reason) {
    if (!IsInComboMode() && PowerupManager::IsPowerupActiveDebounced()) {
        PowerupManager::Instance()->WillEndPowerup(true);
    } else {
        GameOver(reason);
    }
}

void GameManager::GameOver(GameOverReason reason) {
    if (!GameRunning) return;
    gameOverReason = reason;
    GameRunning = IsPaused = false;
    if (activeChallenge) EndChallenge();
    onGameOver.Raise();
    ExtensionMethods::CallAfterDelay(this, [this] { ShowEarnedMedalsSequence(); }, kGameOverScreenDelay);
}

void GameManager::EndChallenge() {
    Ref<ChallengeManager> dares = ChallengeManager::Instance();
    allowChallengeReward = dares->CanGainReward() && activeChallenge->Entry();
    dares->SetChallengeEnded(activeChallenge->Progress());
    if (!activeChallenge->IsWon()) return;
    if (allowChallengeReward) dares->PayReward(*activeChallenge->Entry());  // with the win, whenever the player leaves
    dares->SetChallengeWon();
}

/// First the medals of a dare, one after the other, then the screen that ends every round.
Routine GameManager::ShowEarnedMedalsSequence() {
    constexpr RewardType kMedals[] = {RewardType::BronzeMedal, RewardType::SilverMedal, RewardType::GoldMedal,
                                      RewardType::InsaneMedal};
    std::vector<int> medals = activeChallenge ? std::exchange(earnedMedalsThisSession, {}) : std::vector<int>();
    std::sort(medals.begin(), medals.end());
    for (int medal : medals) {
        Ref<RewardPopup> popup = DisplayManager::Instance()->CreatePopup<RewardPopup>(PopupsUI::Type::ItemUnlocked);
        if (!popup) continue;
        popup->ShowReward(kMedals[medal], 1);
        co_await DisplayManager::Instance()->UntilGone(popup);
    }
    DisplayManager::Instance()->CreatePopup(gameOverScreen);
}

void GameManager::GameRespawn() {
    if (activeChallenge) activeChallenge->SetActive();
    Run(onGameRespawn);
}

// --- end

void GameManager::GameEnd() {
    if (GameEnded) return;
    PushLeaderboardScores();
    GameRunning = IsPaused = false;
    GameEnded = true;
    Clock::SetTimeScale(1);
    if (ChallengeManager::Instance()) ChallengeManager::Instance()->OnGameEnd();
    onGameEnd.Raise();
    Sounds()->StopAllGameplaySounds();
    ActiveGamemode = Gamemode::None;
}

void GameManager::PushLeaderboardScores() {
    using Board = GameServicesManager::LeaderboardType;
    using Keys = DataManagerKeys;
    auto push = [](Board board, const Keys::Key& score, const Keys::Key* tag = nullptr) {
        GameServicesManager::UpdateLeaderboardScore(board, DataManager::LoadInt(score),
                                                    tag ? DataManager::LoadString(*tag) : "");
    };
    push(Board::DestroyedBoxes, Keys::TOTAL_BOXES_DESTROYED);
    push(Board::CollectedGold, Keys::TOTAL_GOLD_COLLECTED);
    push(Board::HighestCombo, Keys::TOTAL_HIGHEST_COMBO);
    push(Board::WonChallenges, Keys::TOTAL_WON_CHALLENGES);
    push(Board::NormalMode, Keys::GAMEMODE_CLASSIC_HIGHSCORE, &Keys::GAMEMODE_CLASSIC_HIGHSCORE_WEAPON_TAG);
    push(Board::HardcoreMode, Keys::GAMEMODE_HARDCORE_HIGHSCORE, &Keys::GAMEMODE_HARDCORE_HIGHSCORE_WEAPON_TAG);
}

// --- pause

void GameManager::GamePause() {
    if (!GameRunning) return;
    GameRunning = false;
    IsPaused = true;
    Clock::SetTimeScale(0);
    onGamePause.Raise();
}

/// What lies over a running round holds it, be it the pause screen or a late answer from outside. When nothing does any
/// more, it goes on.
void GameManager::OnLateFrame() {
    if (DisplayManager::Instance()->IsPopupShowing()) return GamePause();
    if (IsPaused && !IsInSandbox())
        activeCountdownOverlay = CountdownOverlay::Before(For(this, [this] { GameResume(); }));
}

void GameManager::GamePauseWithPauseScreen() {
    if (activePauseScreen) return;
    if (activeCountdownOverlay) activeCountdownOverlay->Close();
    GamePause();
    activePauseScreen = DisplayManager::Instance()->CreatePopup(pauseScreen);
    if (MultiplierLevelManager::IsReadyToLevelUp())
        DisplayManager::Instance()->CreatePopup(multiplierLevelOverviewPopup);
}

void GameManager::GameResume() {
    if (Ref<UIPopup> pause = std::exchange(activePauseScreen, {})) pause->Close();
    if (!IsPaused) return;  // a round that never started doesn't begin here
    Clock::SetTimeScale(1);
    Run(onGameResume);
}

void GameManager::OnAppFocused(bool focus) {
    bool adIsShowing = services::Ads::IsShowing(services::Ads::Kind::Interstitial);  // the focus is with it
    if (pauseOnFocus && !focus && !adIsShowing && (GameRunning || activeCountdownOverlay)) GamePauseWithPauseScreen();
}

void GameManager::SetChallenge(Ref<ChallengeModeBase> challenge) {
    activeChallenge = challenge;
    gamemode = Gamemode::Challenge;
}

// --- a broken weapon

void GameManager::SetFaultyGame(const std::string& message) {
    GameFaulty = true;
    onGameFaulty.Raise(message);
}

}  // namespace Zandrel
