#include "game/round/hud/ScoreLabel.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"
#include "game/round/ScoreManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ScoreLabel);

void ScoreLabel::OnCreated() {
    ScoreManager::onScoreReset.Add(this, &ScoreLabel::ShowAtOnce);
    ScoreManager::onIngameScoreChanged.Add(this, &ScoreLabel::OnIngameScoreChanged);
    ScoreManager::onNewHighscore.Add(this, &ScoreLabel::OnNewHighscore);
}

void ScoreLabel::ShowAtOnce() {
    scoreCount = ScoreManager::GetIngameScore();
    Show();
}

void ScoreLabel::OnIngameScoreChanged() { diffToIngameScore = ScoreManager::GetIngameScore() - scoreCount; }

void ScoreLabel::OnFrame() {
    int score = ScoreManager::GetIngameScore();
    if (!GameManager::GameRunning || scoreCount == score) return;
    int step = static_cast<int>(Clock::Delta() * static_cast<float>(diffToIngameScore * counterSpeed));
    scoreCount = scoreCount < score ? scoreCount + std::max(1, step) : score;
    Show();
}

void ScoreLabel::Show() {
    if (std::exchange(lastDisplayedScore, scoreCount) == scoreCount) return;
    Write(scoreLabel, ExtensionMethods::FormatWithSeparators(scoreCount));
}

void ScoreLabel::OnNewHighscore() {
    if (ScoreManager::GetActiveGamemodeHighscore() > 0)
        scoreLabel->SetColour(highscoreColor.WithAlpha(scoreLabel->colour.a));
}

}  // namespace Zandrel
