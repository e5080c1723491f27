#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// What every point of this round counts: the player's multiplier, and more with a long combo.
class IngameScoreMultiplier : public Singleton<IngameScoreMultiplier> {
public:
    /// The same score in rounds without a multiplier.
    static int GetMultipliedScore(int score);

protected:
    void OnCreated() override;

private:
    void UpdateTotalMultiplier();
    void OnMultiplierLevelChanged(int) { UpdateTotalMultiplier(); }
    void OnComboChanged(int combo);
    void OnNewHighscore();

    Ref<Image> starImage;
    Ref<Label> multiplierText;
    int comboFactor = 10;
    float comboMultiplierIncrease = 0.1f;
    Colour highscoreColor;
    EDITOR_FIELDS(IngameScoreMultiplier, Singleton<IngameScoreMultiplier>, starImage, multiplierText, comboFactor,
                  comboMultiplierIncrease, highscoreColor)
    SHOWN(totalMultiplier)
    int currentCombo = 0;
    float totalMultiplier = 1;
};

}  // namespace Zandrel
