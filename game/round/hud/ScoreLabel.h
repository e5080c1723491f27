#pragma once

#include "engine/Label.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// The score of the round, which counts up to what has been earned.
class ScoreLabel : public Component {
protected:
    void OnCreated() override;
    void OnStarted() override { ShowAtOnce(); }
    void OnFrame() override;

private:
    void ShowAtOnce();
    void OnIngameScoreChanged();
    void OnNewHighscore();
    void Show();

    Ref<Label> scoreLabel;
    int counterSpeed = 2;  // how much of the gap at the last change it makes good in a second
    Colour highscoreColor;
    EDITOR_FIELDS(ScoreLabel, Component, scoreLabel, counterSpeed, highscoreColor)
    int scoreCount = 0, diffToIngameScore = 0, lastDisplayedScore = -1;
};

}  // namespace Zandrel
