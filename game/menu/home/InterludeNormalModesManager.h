#pragma once

#include "engine/Controls.h"
#include "game/collection/RewardType.h"
#include "game/foundation/Scenes.h"
#include "game/menu/home/GameStartButton.h"
#include "game/menu/home/InterludeManager.h"

namespace Zandrel {

class LeaderboardUI;

/// The screen before an arcade or hardcore round: the board, and what to take along.
class InterludeNormalModesManager : public InterludeManager {
public:
    // Set by who opens the scene.
    static inline PerRun<Gamemode> GamemodeToShow = Gamemode::Classic;
    static inline PerRun<Scenes> DestinationScene = Scenes::ClassicGameMode;

protected:
    void OnStarted() override;

private:
    GameStartButton::ButtonStyle classicStartButtonStyle, hardcoreStartButtonStyle;
    Ref<Label> gamemodeNameText;
    LocalizedString classicGamemodeStringL, hardcoreGamemodeStringL;
    Ref<GameStartButton> gameStartButton;
    Ref<LeaderboardUI> leaderboard;
    Ref<Object> specialLevelDisplay;
    std::vector<Ref<Object>> classicObjects, hardcoreObjects;  // only in this mode
    EDITOR_FIELDS(InterludeNormalModesManager, InterludeManager, classicStartButtonStyle, hardcoreStartButtonStyle,
                  gamemodeNameText, classicGamemodeStringL, hardcoreGamemodeStringL, gameStartButton, leaderboard,
                  specialLevelDisplay, classicObjects, hardcoreObjects)
};

}  // namespace Zandrel
