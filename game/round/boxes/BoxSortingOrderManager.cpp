#include "game/Zandrel.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

/// Draws every new box over those in the air.
class BoxSortingOrderManager : public Component {
protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void OnBoxSpawned(Ref<Box> box);
    void OnBoxDestroyed(Ref<Box> box);
    EDITOR_FIELDS(BoxSortingOrderManager, Component)

    int sortingOrder = 0;  // the next free one
};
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
