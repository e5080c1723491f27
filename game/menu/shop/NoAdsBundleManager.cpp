#include "game/menu/shop/NoAdsBundleManager.h"

#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/AppState.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/online/NetworkManager.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/shop/ShopBundlePopup.h"

namespace Zandrel {

COMPONENT(NoAdsBundleManager);

namespace {
constexpr const char* kTag = "NoAdsBundle";
}

void NoAdsBundleManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    AppState::OnAppStateLoaded.Add(this, &NoAdsBundleManager::OnAppStateLoaded);
    NetworkManager::OnUserReconnected.Add(this, &NoAdsBundleManager::OnUserReconnected);
    PlayerLevelManager::OnLevelUp.Add(this, &NoAdsBundleManager::OnPlayerLevelUp);
    if (testOffer) IAPBundleManager::OnInitialized.Add(For(this, [this] { StartOffer(testOfferDurationSeconds); }));
}

void NoAdsBundleManager::OnAppStateLoaded() {
    if (!preventNoAds) RemovedAdsActive = DataManager::LoadBool(DataManagerKeys::REMOVE_ADS_BUNDLE);
}

void NoAdsBundleManager::NoAdsPurchased() {
    RemovedAdsActive = true;
    for (const auto* key : {&DataManagerKeys::REMOVE_ADS_BUNDLE, &DataManagerKeys::SANDBOX_SLOT_3_UNLOCKED,
                            &DataManagerKeys::SANDBOX_SLOT_4_UNLOCKED}) {
        DataManager::Save(true, *key);
    }
    MenuPopupQueue::RemoveByTag(kTag);
    OnAdsRemoved.Raise();
}

// --- offers

void NoAdsBundleManager::StartOffer(int seconds) {
    IAPBundleManager::Instance()->AddOffer(ProductsIAP::NoAdsBundle, DateTime::Now().AddSeconds(seconds));
}

void NoAdsBundleManager::OnPlayerLevelUp() {
    if (PlayerLevelManager::Instance()->CurrentLevel() != startOfferAtLevel || RemovedAdsActive ||
        !IAPBundleManager::Instance())
        return;
    StartOffer(offerDurationSeconds);
    DataManager::SaveSavefile();
    AddNoAdsBundlePopupToMenuQueue(true);
}

void NoAdsBundleManager::OnUserReconnected() {
    if (hasShownPopupOnReconnect || RemovedAdsActive || SceneFadeManager::currentlyFading) return;
    AddNoAdsBundlePopupToMenuQueue(false);
    hasShownPopupOnReconnect = true;
}

void NoAdsBundleManager::AddNoAdsBundlePopupToMenuQueue(bool openShop) {
    if (!shopBundlePopupTemplate) return;
    MenuPopupQueue::Add({shopBundlePopupTemplate,
                         [openShop](Ref<UIPopup> popup) {
                             popup.As<ShopBundlePopup>()->Initialize(ProductsIAP::NoAdsBundle, {}, openShop);
                         },
                         kTag, [] { return !RemovedAdsActive; }},
                        {kTag});
}

}  // namespace Zandrel
