#include "game/round/FaultyGameLabel.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/BoxSpawnManager.h"

namespace Zandrel {

/// Says that the weapon is broken; no boxes come then.
class FaultyGameManager : public Component {
protected:
    void OnCreated() override { GameManager::onGameFaulty.Add(this, &FaultyGameManager::OnGameFaulty); }

private:
    void OnGameFaulty(const std::string& message);

    Ref<Object> scoreLabel;
    Ref<FaultyGameLabel> faultyGameLabel;
    EDITOR_FIELDS(FaultyGameManager, Component, scoreLabel, faultyGameLabel)
};
COMPONENT(FaultyGameManager);

void FaultyGameManager::OnGameFaulty(const std::string& message) {
    faultyGameLabel->SetErrorMessage(message);
    faultyGameLabel->object->SetActive(true);
    BoxSpawnManager::Instance()->SetSpawningActive(false);
    if (scoreLabel) scoreLabel->SetActive(false);
}

}  // namespace Zandrel
