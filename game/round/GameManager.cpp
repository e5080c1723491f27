#include "game/round/GameManager.h"

#include "engine/App.h"
#include "game/economy/Currencies.h"
#include "game/foundation/AudioManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/DisplayManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/BoxSpawnManager.h"
#include "game/round/PowerupManager.h"
#include "game/round/WeaponManager.h"
#include "game/screens/CountdownOverlay.h"
#include "game/screens/FaultyGameLabel.h"
#include "game/startup/GameServicesManager.h"

namespace Zandrel {

COMPONENT(GameManager);
COMPONENT(FaultyGameManager);
COMPONENT(GameDurationTimer);

namespace {
constexpr float kGameOverScreenDelay = 1;
}  // namespace

// --- begin

void GameManager::OnCreated() {
    Singleton::OnCreated();
    ActiveGamemode = gamemode;
    if (gamemode == Gamemode::None) CLogger::LogError("No gamemode set in GameManager!");
}

void GameManager::OnStarted() {
    if (WeaponManager::Instance()->DefaultWeaponCustomization()) return GameStart();
    WeaponManager::OnDefaultWeaponCreated.Add(this, &GameManager::GameStart);
}

void GameManager::OnDisposed() { GameFaulty = false; }

void GameManager::GameStart() {
    WeaponManager::OnDefaultWeaponCreated.Remove(this, &GameManager::GameStart);
    IsPaused = GameEnded = false;
    GameRunning = true;
    gameOverReason = GameOverReason::None;
    GoldManager::Instance()->ResetIngameValue();
    onGameStart.Raise();
    if (!App::HasFocus()) GamePauseWithPauseScreen();
}

// --- game over and second chance

void GameManager::CheckGameOver(GameOverReason reason) {
    if (ActiveGamemode != Gamemode::ComboMode && PowerupManager::IsPowerupActiveDebounced()) {
        PowerupManager::Instance()->WillEndPowerup(true);
    } else {
        GameOver(reason);
    }
}

void GameManager::GameOver(GameOverReason reason) {
    if (!GameRunning) return;
    gameOverReason = reason;
    GameRunning = IsPaused = false;
    onGameOver.Raise();
    ExtensionMethods::CallAfterDelay(
        this, [this] { DisplayManager::Instance()->CreatePopup(gameOverScreen); }, kGameOverScreenDelay);
}

void GameManager::GameRespawn() {
    IsPaused = false;
    GameRunning = true;
    onGameRespawn.Raise();
}

// --- end

void GameManager::GameEnd() {
    if (GameEnded) return;
    PushLeaderboardScores();
    IsPaused = false;
    GameEnded = true;
    Clock::SetTimeScale(1);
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

void GameManager::GamePauseWithPauseScreen() {
    if (activeCountdownOverlay) activeCountdownOverlay->Close();
    activeCountdownOverlay = {};
    GamePause();
    activePauseScreen = DisplayManager::Instance()->CreatePopup(pauseScreen);
}

void GameManager::ResumeCountdown() {
    if (activePauseScreen) activePauseScreen->Close();
    activeCountdownOverlay =
        DisplayManager::Instance()->CreatePopup(PopupsUI::Type::Countdown).As<CountdownOverlay>();
    if (!activeCountdownOverlay) return GameResume();
    activeCountdownOverlay->onCountdownCompleted.Add(this, &GameManager::GameResume);
}

void GameManager::GameResume() {
    if (activePauseScreen) activePauseScreen->Close();
    activeCountdownOverlay = {};
    if (!IsPaused) return;  // a round that never started doesn't begin here
    GameRunning = true;
    IsPaused = false;
    Clock::SetTimeScale(1);
    onGameResume.Raise();
}

void GameManager::OnAppFocused(bool focus) {
    if (pauseOnFocus && !focus && (GameRunning || activeCountdownOverlay)) GamePauseWithPauseScreen();
}

// --- a broken weapon

void GameManager::SetFaultyGame(const std::string& message) {
    GameFaulty = true;
    onGameFaulty.Raise(message);
}

void FaultyGameManager::OnGameFaulty(const std::string& message) {
    faultyGameLabel->SetErrorMessage(message);
    faultyGameLabel->object->SetActive(true);
    BoxSpawnManager::Instance()->SetSpawningActive(false);
    if (scoreLabel) scoreLabel->SetActive(false);
}

}  // namespace Zandrel
