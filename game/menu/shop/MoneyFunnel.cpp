#include "game/collection/WeaponData.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/AppState.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/MoneyFunnelPopup.h"
#include "game/menu/Tab.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"
#include "game/menu/shop/AskingPopups.h"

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
COMPONENT(MoneyFunnel);

using Keys = DataManagerKeys;

void MoneyFunnel::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    AppState::OnAppStateLoaded.Add(this, &MoneyFunnel::OnAppStateLoaded);
    PlayerLevelManager::OnInitialized.Add(this, &MoneyFunnel::OnPlayerLevelInitialized);
    engine::Scenes::onLoaded.Add(this, &MoneyFunnel::OnSceneLoaded);
    MenuScreenTabManager::onTabOpened.Add(this, &MoneyFunnel::OnTabChanged);
}

void MoneyFunnel::OnAppStateLoaded() {
    menuCounter = DataManager::LoadInt(Keys::MONEY_FUNNEL_MENU_COUNTER);
    lastPlayerLevelInsideMenuTab = DataManager::LoadInt(Keys::MONEY_FUNNEL_LAST_PLAYER_LEVEL_INSIDE_MENU_TAB);
}

void MoneyFunnel::OnPlayerLevelInitialized() {
    if (lastPlayerLevelInsideMenuTab == 0) SaveLevel(PlayerLevelManager::Instance()->CurrentLevel());
}

void MoneyFunnel::SaveLevel(int level) {
    lastPlayerLevelInsideMenuTab = level;
    DataManager::Save(level, Keys::MONEY_FUNNEL_LAST_PLAYER_LEVEL_INSIDE_MENU_TAB);
}

void MoneyFunnel::OnSceneLoaded(int scene) {
    if (scene != static_cast<int>(Scenes::Menu)) {
        hasIncreasedMenuCounter = false;
    } else if (MenuScreenTabManager::InitialTab == Tab::Menu) {
        Check();
    }
}
void MoneyFunnel::OnTabChanged(Tab tab) {
    if (tab == Tab::Menu) Check();
}

void MoneyFunnel::Check() {
    if (!std::exchange(hasIncreasedMenuCounter, true)) {
        DataManager::Save(++menuCounter, Keys::MONEY_FUNNEL_MENU_COUNTER);
        for (const PopupData& each : popups) {
            if (each.afterMenuVisits == menuCounter) QueuePopup(each);
        }
    }
    int level = PlayerLevelManager::Instance()->CurrentLevel();
    for (const PopupData& each : popups) {
        if (lastPlayerLevelInsideMenuTab < each.afterLevelReached && each.afterLevelReached <= level) QueuePopup(each);
    }
    SaveLevel(level);
}

bool MoneyFunnel::PopupData::HasSomethingToOffer() const {
    if (!popup || !popup->CanBeShown()) return false;
    return !popup.As<AdWeaponOfferPopup>() || (popupWeaponData && !popupWeaponData->IsUnlocked());
}

void MoneyFunnel::QueuePopup(const PopupData& data) {
    if (!data.HasSomethingToOffer()) return;
    auto fill = [weapon = data.popupWeaponData](Ref<UIPopup> popup) {
        if (Ref<AdWeaponOfferPopup> offer = popup.As<AdWeaponOfferPopup>())
            offer->Initialize(weapon->GetDefaultWeaponCustomization(),
                              CustomizationAdBuyButton::Source::OfferPopupMenu);
        if (Ref<JoinDiscordPopup> community = popup.As<JoinDiscordPopup>())
            community->SetPopupSource(JoinDiscordPopup::PopupSource::ForcedPopup);
    };
    MenuPopupQueue::Add({data.popup, fill, "", [data] { return data.HasSomethingToOffer(); }}, {});
}

}  // namespace Zandrel
