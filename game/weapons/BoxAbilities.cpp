#include "game/weapons/BoxAbilities.h"

#include "game/round/BoxSpawnManager.h"

namespace Zandrel {

COMPONENT(BiggerBoxesAbility);
COMPONENT(SingleBoxAbility);
COMPONENT(GoldRushAbility);
COMPONENT(ScoreRushAbility);

namespace {
constexpr float kBiggerBoxes = 1.5f;
}  // namespace

void BiggerBoxesAbility::OnActivate() {
    float& size = BoxSpawnManager::Instance()->BoxSizeMultiplier;
    sizeBefore = std::exchange(size, kBiggerBoxes);
}
void BiggerBoxesAbility::OnDeactivate() {
    if (BoxSpawnManager::Instance()) BoxSpawnManager::Instance()->BoxSizeMultiplier = sizeBefore;
}

void SingleBoxAbility::OnActivate() {
    BoxSpawnManager::Instance()->ForceSingleBoxSpawn(ThrownBox());
}
void SingleBoxAbility::OnDeactivate() {
    if (BoxSpawnManager::Instance()) BoxSpawnManager::Instance()->DisableSingleBoxSpawn();
}

}  // namespace Zandrel
