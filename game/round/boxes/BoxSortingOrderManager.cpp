#include "game/round/boxes/BoxSortingOrderManager.h"

#include "game/round/boxes/Box.h"

namespace Zandrel {

COMPONENT(BoxSortingOrderManager);

void BoxSortingOrderManager::OnActivated() {
    BoxSpawnManager::onBoxSpawned.Add(this, &BoxSortingOrderManager::OnBoxSpawned);
    BoxSpawnManager::onBoxDestroyed.Add(this, &BoxSortingOrderManager::OnBoxDestroyed);
}

void BoxSortingOrderManager::OnDeactivated() {
    BoxSpawnManager::onBoxSpawned.Remove(this, &BoxSortingOrderManager::OnBoxSpawned);
    BoxSpawnManager::onBoxDestroyed.Remove(this, &BoxSortingOrderManager::OnBoxDestroyed);
}

void BoxSortingOrderManager::OnBoxSpawned(Ref<Box> box) { sortingOrder = box->SetSortingOrder(sortingOrder) + 1; }

void BoxSortingOrderManager::OnBoxDestroyed(Ref<Box>) {
    if (BoxSpawnManager::Instance()->BoxesInAir().empty()) sortingOrder = 0;
}

}  // namespace Zandrel
