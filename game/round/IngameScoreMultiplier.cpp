#include "game/round/IngameScoreMultiplier.h"

#include "game/collection/goals/MultiplierLevelManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/ComboCountManager.h"
#include "game/round/ScoreManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(IngameScoreMultiplier);

void IngameScoreMultiplier::OnCreated() {
    Singleton::OnCreated();
    MultiplierLevelManager::onMultiplierLevelIncreased.Add(this, &IngameScoreMultiplier::OnMultiplierLevelChanged);
    ComboCountManager::onComboChanged.Add(this, &IngameScoreMultiplier::OnComboChanged);
    ScoreManager::onNewHighscore.Add(this, &IngameScoreMultiplier::OnNewHighscore);
    UpdateTotalMultiplier();
}

int IngameScoreMultiplier::GetMultipliedScore(int score) {
    return Instance() ? RoundHalfToEven(Instance()->totalMultiplier * static_cast<float>(score)) : score;
}

void IngameScoreMultiplier::UpdateTotalMultiplier() {
    int steps = comboFactor > 0 ? currentCombo / comboFactor : 0;
    float comboBonus = comboMultiplierIncrease * static_cast<float>(steps);
    totalMultiplier = static_cast<float>(MultiplierLevelManager::CurrentLevel()) + comboBonus;
    Write(multiplierText, "x " + ExtensionMethods::FormatDecimal(totalMultiplier));
}

void IngameScoreMultiplier::OnComboChanged(int combo) {
    currentCombo = combo;
    UpdateTotalMultiplier();
}

void IngameScoreMultiplier::OnNewHighscore() {
    if (ScoreManager::GetActiveGamemodeHighscore() <= 0) return;
    multiplierText->SetColour(highscoreColor.WithAlpha(multiplierText->colour.a));
    starImage->colour = highscoreColor.WithAlpha(starImage->colour.a);
}

}  // namespace Zandrel
