#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class Box;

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

}  // namespace Zandrel
