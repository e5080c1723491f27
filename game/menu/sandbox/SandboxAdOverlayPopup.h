#pragma once

#include "engine/Label.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

class ShopBundlePopup;

/// Offers a place for another weapon for advertisements, or together with the pass that takes them all out.
class SandboxAdOverlayPopup : public UIPopup {
public:
    virtual void WatchAdButtonClicked() {}
    virtual void BuyPremiumButtonClicked() { OpenNoAdsBundle(shopBundlePopupTemplate); }
    /// The bundle with that pass, from any of the offers.
    static void OpenNoAdsBundle(Ref<ShopBundlePopup> original);

protected:
    void OnCreated() override;

private:
    Ref<ShopBundlePopup> shopBundlePopupTemplate;
    EDITOR_FIELDS(SandboxAdOverlayPopup, UIPopup, shopBundlePopupTemplate)
    OPERATIONS(WatchAdButtonClicked, BuyPremiumButtonClicked)
};

/// The third place, for one advertisement.
class SandboxUnlockSlot3Popup : public SandboxAdOverlayPopup {
public:
    void WatchAdButtonClicked() override;

private:
    EDITOR_FIELDS(SandboxUnlockSlot3Popup, SandboxAdOverlayPopup)
};

/// The fourth, for several. What has been watched counts for ever.
class SandboxUnlockSlot4Popup : public SandboxAdOverlayPopup {
public:
    void WatchAdButtonClicked() override;

protected:
    void OnCreated() override;

private:
    void ShowWatched();
    int numberOfAdsNeededToUnlockFourthSlot = 0;
    Ref<Label> watchAdsText;
    EDITOR_FIELDS(SandboxUnlockSlot4Popup, SandboxAdOverlayPopup, numberOfAdsNeededToUnlockFourthSlot, watchAdsText)
};

}  // namespace Zandrel
