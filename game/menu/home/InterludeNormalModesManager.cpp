#include "game/menu/home/InterludeNormalModesManager.h"

#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/online/GameServicesManager.h"
#include "game/menu/home/LeaderboardUI.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(InterludeNormalModesManager);

void InterludeNormalModesManager::OnStarted() {
    bool classic = GamemodeToShow == Gamemode::Classic;
    if (!classic && GamemodeToShow != Gamemode::Hardcore)
        return CLogger::LogError("Wrong Gamemode set for this interlude scene!");
    Write(gamemodeNameText, classic ? classicGamemodeStringL : hardcoreGamemodeStringL);
    gameStartButton->SetDestinationGamemodeAndScene(GamemodeToShow, DestinationScene);
    gameStartButton->SetButtonStyle(classic ? classicStartButtonStyle : hardcoreStartButtonStyle);
    for (Ref<Object> each : classicObjects) each->SetActive(classic);
    for (Ref<Object> each : hardcoreObjects) each->SetActive(!classic);
    using Board = GameServicesManager::LeaderboardType;
    for (const GameServicesManager::LeaderboardData& data : GameServicesManager::Instance()->Leaderboards()) {
        if (data.type == (classic ? Board::NormalMode : Board::HardcoreMode)) leaderboard->Initialize(data, false);
    }
    specialLevelDisplay->SetActive(SpecialLevelManager::Instance()->IsOpen());
}

}  // namespace Zandrel
