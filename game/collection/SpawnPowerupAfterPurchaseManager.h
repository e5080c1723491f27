#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class WeaponCustomization;

/// Remembers a power-up that was just won or bought until one is collected: the next rounds let the player try it.
class SpawnPowerupAfterPurchaseManager : public SingletonDDOL<SpawnPowerupAfterPurchaseManager> {
public:
    void SetPowerup(Ref<WeaponCustomization> weapon);
    Ref<WeaponCustomization> RecentlyPurchasedPowerupWeapon() const { return recentlyPurchased; }
    static inline StaticEvent<> onPowerupCollected;

protected:
    void OnCreated() override;

private:
    void OnAppStateLoaded();
    void OnPowerupCollected(int);
    void Arm(Ref<WeaponCustomization> weapon);

    Ref<IntEvent> powerupCollectedEvent;
    EDITOR_FIELDS(SpawnPowerupAfterPurchaseManager, SingletonDDOL<SpawnPowerupAfterPurchaseManager>,
                  powerupCollectedEvent)

    Ref<WeaponCustomization> recentlyPurchased;
};

}  // namespace Zandrel
