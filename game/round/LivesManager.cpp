#include "game/round/LivesManager.h"

#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(LivesManager);

void LivesManager::OnCreated() {
    Singleton::OnCreated();
    GameManager::onGameRespawn.Add(this, &LivesManager::ResetLives);
    onLivesUpdated.Raise();
}

void LivesManager::RemoveLive() {
    currentLives--;
    onLiveRemoved.Raise();
    if (currentLives <= 0) GameManager::Instance()->GameOver(GameManager::GameOverReason::Lives);
}

void LivesManager::ResetLives() {
    currentLives = currentLivesLimit;
    onLivesReset.Raise();
}

void LivesManager::OverwriteLives(int lives) {
    currentLives = currentLivesLimit = lives;
    onLivesUpdated.Raise();
}

}  // namespace Zandrel
