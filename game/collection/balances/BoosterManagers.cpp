#include "game/collection/balances/BoosterManagers.h"

namespace Zandrel {

COMPONENT(BoosterBalance);
COMPONENT(BlackBusterManager);
COMPONENT(ComboLordManager);
COMPONENT(LuckyOneManager);

void BoosterBalance::OnLoaded() {
    isBoosterSelected = DataManager::LoadBool(SelectedKey());
    lastValue = Value();
}

void BoosterBalance::InvokeOnValueChangedEvent() {
    bool used = Value() < lastValue;
    lastValue = Value();
    if (used) RaiseBoosterUse();
}

void BoosterBalance::SetShouldUseBooster(bool shouldUse) {
    isBoosterSelected = shouldUse;
    DataManager::Save(shouldUse, SelectedKey());
}

}  // namespace Zandrel
