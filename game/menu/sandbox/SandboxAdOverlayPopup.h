#pragma once

#include "engine/Label.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

class ShopBundlePopup;

/// Offers something of the playground for advertisements, or together with the pass that takes them all out.
class SandboxAdOverlayPopup : public UIPopup {
public:
    virtual void WatchAdButtonClicked() {}
    virtual void BuyPremiumButtonClicked() {}
    /// The bundle with that pass, from any of the offers.
    static void OpenNoAdsBundle(Ref<ShopBundlePopup> original);

private:
    EDITOR_FIELDS(SandboxAdOverlayPopup, UIPopup)
    OPERATIONS(WatchAdButtonClicked, BuyPremiumButtonClicked)
};

/// The third place for a weapon, for one advertisement.
class SandboxUnlockSlot3Popup : public SandboxAdOverlayPopup {
public:
    void WatchAdButtonClicked() override;
    void BuyPremiumButtonClicked() override { OpenNoAdsBundle(shopBundlePopupTemplate); }

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void OnAdsRemoved();
    Ref<ShopBundlePopup> shopBundlePopupTemplate;
    EDITOR_FIELDS(SandboxUnlockSlot3Popup, SandboxAdOverlayPopup, shopBundlePopupTemplate)
};

/// The fourth, for several. What has been watched counts for ever.
class SandboxUnlockSlot4Popup : public SandboxAdOverlayPopup {
public:
    void WatchAdButtonClicked() override;
    void BuyPremiumButtonClicked() override { OpenNoAdsBundle(shopBundlePopupTemplate); }

protected:
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void OnAdsRemoved();
    void UpdateWatchAdsText(int watched);
    Ref<ShopBundlePopup> shopBundlePopupTemplate;
    int numberOfAdsNeededToUnlockFourthSlot = 0;
    Ref<Label> watchAdsText;
    EDITOR_FIELDS(SandboxUnlockSlot4Popup, SandboxAdOverlayPopup, shopBundlePopupTemplate,
                  numberOfAdsNeededToUnlockFourthSlot, watchAdsText)
};

}  // namespace Zandrel
