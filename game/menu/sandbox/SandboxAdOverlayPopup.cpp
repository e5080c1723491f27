#include "game/menu/sandbox/SandboxAdOverlayPopup.h"

#include <fmt/format.h>

#include "game/collection/NoAdsPass.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/shop/ShopBundlePopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(SandboxAdOverlayPopup);
COMPONENT(SandboxUnlockSlot3Popup);
COMPONENT(SandboxUnlockSlot4Popup);

using Keys = DataManagerKeys;

void SandboxAdOverlayPopup::OnCreated() {
    UIPopup::OnCreated();
    NoAdsPass::OnAdsRemoved.Add(For(this, [this] { Close(); }));
}

void SandboxAdOverlayPopup::OpenNoAdsBundle(Ref<ShopBundlePopup> original) {
    DisplayManager::Instance()->CreatePopup(original)->Initialize(ProductsIAP::NoAdsBundle, {}, false);
}

// --- the third place

void SandboxUnlockSlot3Popup::WatchAdButtonClicked() {
    AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::SandboxWeaponSlot, [popup = Ref(this)] {
        DataManager::Save(true, Keys::SANDBOX_SLOT_3_UNLOCKED);
        if (popup) popup->Close();
    });
}

// --- the fourth

void SandboxUnlockSlot4Popup::OnCreated() {
    SandboxAdOverlayPopup::OnCreated();
    KeepUpToDate(this, &SandboxUnlockSlot4Popup::ShowWatched);
}

void SandboxUnlockSlot4Popup::ShowWatched() {
    Write(watchAdsText, fmt::format("{}/{}", DataManager::LoadInt(Keys::SANDBOX_SLOT_4_NUMBER_OF_ADS_TO_UNLOCK),
                                    numberOfAdsNeededToUnlockFourthSlot));
}

void SandboxUnlockSlot4Popup::WatchAdButtonClicked() {
    auto reward = [popup = Ref(this), needed = numberOfAdsNeededToUnlockFourthSlot] {
        int watched = DataManager::LoadInt(Keys::SANDBOX_SLOT_4_NUMBER_OF_ADS_TO_UNLOCK) + 1;
        DataManager::Save(watched, Keys::SANDBOX_SLOT_4_NUMBER_OF_ADS_TO_UNLOCK);
        if (watched < needed) return;
        DataManager::Save(true, Keys::SANDBOX_SLOT_4_UNLOCKED);
        if (popup) popup->Close();
    };
    AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::SandboxWeaponSlot, reward);
}

}  // namespace Zandrel
