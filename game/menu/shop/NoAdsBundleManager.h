#pragma once

#include "game/Zandrel.h"
#include "game/collection/NoAdsPass.h"

namespace Zandrel {

class ShopBundlePopup;

/// Offers the pass that takes all advertisements out: for a while at one level, and once when the connection has come
/// back.
class NoAdsBundleManager : public SingletonDDOL<NoAdsBundleManager>, public NoAdsPass {
public:
    /// It has just been bought. It also opens the third and fourth place for weapons and for set-ups of the playground.
    void NoAdsPurchased();

protected:
    void OnCreated() override;

private:
    void OnAppStateLoaded();
    void OnUserReconnected();
    void OnPlayerLevelUp();
    static void StartOffer(int seconds);
    void AddNoAdsBundlePopupToMenuQueue(bool openShop);

    bool preventNoAds = false, testOffer = false;
    int startOfferAtLevel = 0, offerDurationSeconds = 0, testOfferDurationSeconds = 0;
    Ref<ShopBundlePopup> shopBundlePopupTemplate;
    EDITOR_FIELDS(NoAdsBundleManager, SingletonDDOL<NoAdsBundleManager>, preventNoAds, testOffer, startOfferAtLevel,
                  offerDurationSeconds, testOfferDurationSeconds, shopBundlePopupTemplate)
    bool hasShownPopupOnReconnect = false;
};

}  // namespace Zandrel
