#include "game/menu/gameover/GameOverScreenPopupHandler.h"

#include "game/collection/NoAdsPass.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/gameover/GameOverScreenEffects.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"
#include "game/menu/path/AdSkipLevel.h"
#include "game/menu/shop/PremiumPathOffer.h"

namespace Zandrel {

COMPONENT(GameOverScreenPopupHandler);

void GameOverScreenPopupHandler::OnStateChanged(GameOverScreen::State state) {
    if (state != GameOverScreen::State::Popups) return;
    if (gameOverScreenEffects->LevelUpPopupShown()) return gameOverScreen->NextState();
    if (SpecialLevelManager::ShouldDisplayTemporarySpecialXpEndedPopup(true)) popupsToShow.push_back(Popup::SpecialXp);
    Ref<PremiumPathOfferManager> offers = PremiumPathOfferManager::Instance();
    if (offers && offers->ShouldShowOfferPopupAfterGiftGame()) popupsToShow.push_back(Popup::PremiumPathOffer);
    if (popupsToShow.empty() && timeoutCounter <= 0) popupsToShow.push_back(Popup::Misc);
    TryShowPopups();
}

void GameOverScreenPopupHandler::TryShowPopups() {
    while (!popupsToShow.empty()) {
        Popup next = popupsToShow.front();
        popupsToShow.erase(popupsToShow.begin());
        Ref<UIPopup> popup = next == Popup::Misc        ? CreateMiscPopup()
                             : next == Popup::SpecialXp ? DisplayManager::Instance()->CreatePopup(specialXPPopup)
                                                        : PremiumPathOfferManager::Instance()->StartOfferWithPopup();
        if (!popup) continue;
        popupShown = true;
        timeoutCounter = popupTimeout;
        return popup->onPopupDestroyed.Add(this, &GameOverScreenPopupHandler::TryShowPopups);
    }
    if (timeoutCounter > 0) timeoutCounter = timeoutCounter - 1;
    gameOverScreen->NextState();
}

/// A round as a gift, the rest of a level, or a weapon for advertisements: whichever fits first.
Ref<UIPopup> GameOverScreenPopupHandler::CreateMiscPopup() {
    constexpr int kFirstAdWeaponAtLevel = 2;
    auto noMoreAds = [this] { preventInterstitial = true; };
    Ref<PremiumPathOfferManager> offers = PremiumPathOfferManager::Instance();
    if (offers && offers->ShouldShowGiftPopup()) {
        noMoreAds();
        return DisplayManager::Instance()->CreatePopup(premiumPathGiftPopup);
    }
    if (adSkipLevelManager && adSkipLevelManager->TryShowAdSkipLevelPopup()) {
        adSkipLevelManager->GetActivePopup()->OnAdWatched.Add(For(this, noMoreAds));
        return adSkipLevelManager->GetActivePopup();
    }
    if (PlayerLevelManager::Instance()->CurrentLevel() < kFirstAdWeaponAtLevel || NoAdsPass::RemovedAdsActive)
        return {};
    Ref<AdWeaponManager> manager = AdWeaponManager::Instance();
    Ref<WeaponCustomization> skin = manager ? manager->GetNextAdWeaponCandidate() : Ref<WeaponCustomization>();
    if (!skin) return {};
    Ref<AdWeaponOfferPopup> offer = DisplayManager::Instance()->CreatePopup(adWeaponPopup);
    offer->Initialize(skin, CustomizationAdBuyButton::Source::OfferPopupGameOver);
    offer->OnAdWatchedEvent.Add(For(this, noMoreAds));
    manager->MarkAdWeaponPopupShown(skin->GetWeaponData());
    return offer;
}

}  // namespace Zandrel
