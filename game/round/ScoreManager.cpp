#include "game/round/ScoreManager.h"

#include "game/collection/WeaponCustomization.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/online/GameServicesManager.h"
#include "game/round/GameManager.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(ScoreManager);

void ScoreManager::OnCreated() {
    Singleton::OnCreated();
    Active().ingame = 0;  // the display is there before the round begins
    GameManager::onGameStart.Add(this, &ScoreManager::ResetScore);
    GameManager::onGameOver.Add(this, &ScoreManager::SaveHighscoreAndUpdateLeaderboard);
    GameManager::onGameEnd.Add(this, &ScoreManager::SaveHighscoreAndUpdateLeaderboard);
    DataManager::onBeforeSavingSavefile.Add(this, &ScoreManager::SaveHighscoreAndUpdateLeaderboard);
}

ScoreManager::Scores& ScoreManager::Active() {
    return GameManager::ActiveGamemode == Gamemode::Classic ? *classic : *hardcore;
}
int ScoreManager::GetIngameScore() { return Active().ingame; }
int ScoreManager::GetActiveGamemodeHighscore() { return Active().highscore; }

void ScoreManager::ResetScore() {
    if (!GameManager::IsScored()) return;
    Active().ingame = 0;
    isIngameScoreHighscore = false;
    onScoreReset.Raise();
}

void ScoreManager::AddScore(int score) {
    if (!GameManager::IsScored()) return;
    Active().ingame += score;
    onIngameScoreChanged.Raise();
    if (isIngameScoreHighscore || Active().ingame <= Active().highscore) return;
    isIngameScoreHighscore = true;
    onNewHighscore.Raise();
}

void ScoreManager::SaveHighscoreAndUpdateLeaderboard() {
    if (!GameManager::IsScored() || Active().ingame <= Active().highscore) return;
    Active().highscore = Active().ingame;
    bool isClassic = GameManager::ActiveGamemode == Gamemode::Classic;
    Ref<WeaponCustomization> weapon = WeaponManager::Instance()->DefaultWeaponCustomization();
    std::string tag = weapon ? weapon->GetLeaderboardTag().Value() : "";
    DataManager::Save(Active().highscore, isClassic ? DataManagerKeys::GAMEMODE_CLASSIC_HIGHSCORE
                                                    : DataManagerKeys::GAMEMODE_HARDCORE_HIGHSCORE);
    DataManager::Save(tag, isClassic ? DataManagerKeys::GAMEMODE_CLASSIC_HIGHSCORE_WEAPON_TAG
                                     : DataManagerKeys::GAMEMODE_HARDCORE_HIGHSCORE_WEAPON_TAG);
    using Board = GameServicesManager::LeaderboardType;
    GameServicesManager::UpdateLeaderboardScore(isClassic ? Board::NormalMode : Board::HardcoreMode, Active().highscore,
                                                tag);
}

}  // namespace Zandrel
