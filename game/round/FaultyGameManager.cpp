#include "game/round/FaultyGameManager.h"

#include "game/round/FaultyGameLabel.h"
#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {

COMPONENT(FaultyGameManager);

void FaultyGameManager::OnGameFaulty(const std::string& message) {
    faultyGameLabel->SetErrorMessage(message);
    faultyGameLabel->object->SetActive(true);
    BoxSpawnManager::Instance()->SetSpawningActive(false);
    if (scoreLabel) scoreLabel->SetActive(false);
}

}  // namespace Zandrel
