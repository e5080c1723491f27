#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class ShopBundlePopup;

/// Knows whether the player has bought the pass that takes all advertisements out, and offers it: for a while at one level,
/// and once when the connection has come back.
class NoAdsBundleManager : public SingletonDDOL<NoAdsBundleManager> {
public:
    static inline PerRun<bool> RemovedAdsActive = false;
    static inline StaticEvent<> OnAdsRemoved;
    /// It has just been bought. It also brings the third and fourth place for set-ups of the playground.
    void NoAdsPurchased();

protected:
    void OnCreated() override;

private:
    void OnAppStateLoaded();
    void OnUserReconnected();
    void OnPlayerLevelUp();
    void AddNoAdsBundlePopupToMenuQueue(bool openShop);

    bool preventNoAds = false;
    int startOfferAtLevel = 0, offerDurationSeconds = 0;
    Ref<ShopBundlePopup> shopBundlePopupTemplate;
    EDITOR_FIELDS(NoAdsBundleManager, SingletonDDOL<NoAdsBundleManager>, preventNoAds, startOfferAtLevel, offerDurationSeconds,
                  shopBundlePopupTemplate)
    bool hasShownPopupOnReconnect = false;
};

}  // namespace Zandrel
