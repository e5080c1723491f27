#include "game/menu/home/GameStartButton.h"

#include "game/collection/NoAdsPass.h"
#include "game/collection/balances/BoosterManagers.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/online/NetworkManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/menu/ads/AdErrorPopup.h"
#include "game/menu/ads/AdManager.h"

namespace Zandrel {

COMPONENT(GameStartButton);

void GameStartButton::SetDestinationGamemodeAndScene(Gamemode gamemode, Scenes scene) {
    destinationGamemode = gamemode;
    destinationGameScene = scene;
}

void GameStartButton::SetButtonStyle(const ButtonStyle& style) {
    buttonImage->picture = style.buttonSprite;
    object->Find<Button>()->pressed = style.pressedSprite;
    object->FindInChildren<Label>()->SetColour(style.textColor);
    wingLeftImage->picture = style.wingLeftSprite;
    wingRightImage->picture = style.wingRightSprite;
}

void GameStartButton::StartButtonClicked() {
    if (playClickSound) Sounds()->PlayAudioClip(SoundsUI::Sound::Click);
    StartGame();
}

void GameStartButton::StartGame() {
    if (SpecialLevelManager::ShouldDisplayTemporarySpecialXpEndedPopup(true) && IsNormalMode()) {
        if (Ref<UIPopup> popup = DisplayManager::Instance()->CreatePopup(specialXPPopup)) {
            return popup->onPopupDestroyed.Add(For(this, [this] { StartGame(); }));
        }
    }
    if (NoAdsPass::RemovedAdsActive) return GoToGamemodeScene();
    if (Ref<ShowInterstitialAdManager> rules = AdManager::Instance()->InterstitialRules();
        rules->CanShowPunishmentInterstitial()) {
        ShowInterstitialAdManager::OnWatchedOrFailed.Add(this, &GameStartButton::OnInterstitialOver);
        return rules->TryShowPunishmentInterstitial();
    }
    Ref<DoubleCurrencyManager> doubled = DoubleCurrencyManager::Instance();
    if (doubled->IsDoubleCurrencyActive() && !doubled->IsDoubleCurrencyWithoutAds() && IsNormalMode())
        return ShowDoubleCurrencyInterstitial();
    NetworkManager::Instance()->ForceConnectionWithLoadingPopup(false, For(this, [this] { GoToGamemodeScene(); }));
}

// --- a doubled currency

void GameStartButton::ShowDoubleCurrencyInterstitial() {
    constexpr float kLongest = 8;
    auto show = [this] {
        ShowInterstitialAdManager::OnWatchedOrFailed.Add(this, &GameStartButton::OnInterstitialOver);
        AdManager::Instance()->InterstitialRules()->ShowDoubleCurrencyInterstitial();
    };
    Ref<InterstitialAdHandler> ads = AdManager::Instance()->InterstitialAds();
    if (ads->IsAdLoaded()) return show();
    ads->ForceLoadInterstitialForDoubleCurrency(kLongest, For(this, show),
                                                For(this, [this] { ShowDoubleCurrencyAdErrorPopup(); }));
}

void GameStartButton::OnInterstitialOver() {
    ShowInterstitialAdManager::OnWatchedOrFailed.Remove(this, &GameStartButton::OnInterstitialOver);
    GoToGamemodeScene();
}

/// Closing it takes the doubled currency back; the player stays here.
void GameStartButton::ShowDoubleCurrencyAdErrorPopup() {
    Ref<AdErrorPopup> popup = DisplayManager::Instance()->CreatePopup(adErrorPopup).As<AdErrorPopup>();
    popup->ShowAdditionalDoubleCurrencyInfoText();
    popup->onConsentLinkFlowFinished.Add(For(this, [this](bool started) {
        if (started) StartGame();
    }));
    popup->onPopupDestroyed.Add(Always([popup] {
        if (!popup->ClosedBecauseAdsInitialized)
            DoubleCurrencyManager::Instance()->TryChangeDoubleCurrency(DoubleCurrencyManager::Currency::None, false);
    }));
}

// --- off

/// Boosters are only used up by a round that really begins.
void GameStartButton::GoToGamemodeScene() {
    if (!SceneFadeManager::Instance()->FadeToScene(destinationGameScene)) return;
    auto spend = [](BoosterBalance& booster) {
        if (booster.IsBoosterSelected()) booster.TrySpendValue(1);
    };
    if (IsNormalMode()) {
        spend(*LuckyOneManager::Instance());
        spend(*BlackBusterManager::Instance());
        spend(*ComboLordManager::Instance());
    }
}

}  // namespace Zandrel
