#pragma once

#include "game/collection/WeaponData.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/menu/MoneyFunnelPopup.h"
#include "game/menu/Tab.h"

namespace Zandrel {

/// Asks and offers at planned moments: after so many visits of the menu, and when a level has been reached.
class MoneyFunnel : public SingletonDDOL<MoneyFunnel> {
protected:
    void OnCreated() override;

private:
    struct PopupData {
        Ref<MoneyFunnelPopup> popup;
        Ref<WeaponData> popupWeaponData;
        int afterMenuVisits = 0, afterLevelReached = 0;
        bool HasSomethingToOffer() const;
        RECORD_FIELDS(PopupData, popup, popupWeaponData, afterMenuVisits, afterLevelReached)
    };
    void OnAppStateLoaded();
    void OnPlayerLevelInitialized();
    void OnSceneLoaded(int scene);
    void OnTabChanged(Tab tab);
    void Check();
    void SaveLevel(int level);
    static void QueuePopup(const PopupData& data);

    std::vector<PopupData> popups;
    EDITOR_FIELDS(MoneyFunnel, SingletonDDOL<MoneyFunnel>, popups)
    int menuCounter = 0, lastPlayerLevelInsideMenuTab = 0;
    bool hasIncreasedMenuCounter = false;
};

}  // namespace Zandrel
