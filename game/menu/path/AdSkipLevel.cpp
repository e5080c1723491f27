#include "game/menu/path/AdSkipLevel.h"

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponPreview.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/rewards/CurrencyRewardPopup.h"
#include "game/menu/rewards/LevelUpPopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(AdSkipLevelManager);
COMPONENT(AdSkipLevelPopup);

const AdSkipLevelManager::AdOfferAt* AdSkipLevelManager::DueOffer() const {
    Ref<PlayerLevelManager> track = PlayerLevelManager::Instance();
    int level = track->CurrentLevel(), lastLevel = DataManager::LoadInt(DataManagerKeys::LAST_AD_SKIP_LEVEL);
    float collected = track->CollectedXPForNextLevel() / track->GetRequiredXP(level + 1);
    auto last = std::find_if(adOffersAt.begin(), adOffersAt.end(),
                             [lastLevel](const AdOfferAt& each) { return each.level == lastLevel; });
    for (const AdOfferAt& each : adOffersAt) {
        if (debugMode) return &each;
        if (each.level != level || collected < each.percentage || track->IsLevelLocked()) continue;
        if (last == adOffersAt.end() || level > lastLevel + last->timeoutLevels) return &each;
    }
    return nullptr;
}

bool AdSkipLevelManager::TryShowAdSkipLevelPopup() {
    const AdOfferAt* offer = DueOffer();
    if (!offer) return false;
    activePopup = DisplayManager::Instance()->CreatePopup(adSkipLevelPopup)->Initialize(offer->adAmount);
    DataManager::Save(PlayerLevelManager::Instance()->CurrentLevel(), DataManagerKeys::LAST_AD_SKIP_LEVEL);
    return true;
}

// --- the popup

Ref<AdSkipLevelPopup> AdSkipLevelPopup::Initialize(int ads) {
    constexpr float kShortestBar = 0.1f;
    offer->ads = ads;
    for (Ref<Object> button : {oneAdButton, multiAdsButton})
        button->Find<Button>()->onClick.Add(this, &AdSkipLevelPopup::WatchAd);
    oneAdButton->SetActive(ads == 1);
    multiAdsButton->SetActive(ads != 1);
    Write(multiAdsAmountText, "0/" + std::to_string(ads));
    Ref<PlayerLevelManager> track = PlayerLevelManager::Instance();
    int next = track->CurrentLevel() + 1;
    float needed = track->GetRequiredXP(next), collected = track->CollectedXPForNextLevel();
    currentLevelSlider->SetMax(needed);
    currentLevelSlider->SetValueSilently(std::max(collected, needed * kShortestBar));
    int missing = static_cast<int>(needed) - static_cast<int>(collected);
    auto fill = [&](LocalizedString text) {
        return FillIn(text.With("$MissingXP", std::to_string(missing)), "$NextLevel", std::to_string(next));
    };
    Write(levelProgressText,
          std::to_string(static_cast<int>(collected)) + "/" + std::to_string(static_cast<int>(needed)));
    Write(title, fill(missingXPTextL));
    Write(xpGainText, fill(xpGainTextL));
    // The rest of the bar is what an advertisement brings, and says so below its middle.
    float share = currentLevelSlider->Value() / needed, width = currentLevelSlider->object->GetRectangle().size.x;
    nextLevelSlider->SetSize({width * (1 - share), nextLevelSlider->GetRectangle().size.y});
    xpGainText->object->SetAnchoredPosition({width * share / 2, xpGainText->object->AnchoredPosition().y});
    ShowNextWeapon(next);
    Sounds()->PlayAudioClip(appearSound);
    return this;
}

void AdSkipLevelPopup::ShowNextWeapon(int level) {
    Ref<WeaponData> weapon = offer->weapon = defaultWeaponPathOrderData->TryGetWeaponByLevel(level);
    nextLevelWeaponPreviewImage->object->SetActive(false);
    nextLevelWeaponPreviewAnimator->object->SetActive(false);
    bonusGoldText->object->SetActive(static_cast<bool>(weapon));
    if (!weapon) return;
    WeaponPreview::Show(*weapon, nextLevelWeaponPreviewImage, nextLevelWeaponPreviewAnimator);
    Write(bonusGoldText, "+" + ExtensionMethods::FormatWithSeparators(weapon->ItemPrice()));
}

void AdSkipLevelPopup::WatchAd() {
    if (timer && timer->IsTimerRunning()) {
        timerPopup->StopTimer();
        if (popupTickSound) popupTickSound->StopTickSound();
    }
    AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::AdSkipLevel, [offer = offer, self = Ref(this)] {
        AdReward(*offer);
        if (self) return self->ShowWatched();
        if (offer->IsTaken() && offer->weapon) Rewards::Show({{RewardType::Gold, offer->weapon->ItemPrice()}}, false);
    });
}

/// The level, and the price of its weapon.
void AdSkipLevelPopup::AdReward(Offer& offer) {
    Ref<PlayerLevelManager> track = PlayerLevelManager::Instance();
    Analytics::LogCustomEvent("ad_level_skip_new",
                              {{"player_level_string", "Level_" + std::to_string(track->CurrentLevel())}});
    DataManager::Save(0, DataManagerKeys::LAST_AD_SKIP_LEVEL);
    offer.watched++;
    if (!offer.IsTaken()) return;
    track->SkipLevel();
    if (offer.weapon) GoldManager::Instance()->AddValue(offer.weapon->ItemPrice(), true);
}

void AdSkipLevelPopup::ShowWatched() {
    constexpr float kButton = 0.4f, kPanel = 0.2f, kSeconds = 0.5f;
    Write(multiAdsAmountText, std::to_string(offer->watched) + "/" + std::to_string(offer->ads));
    if (offer->IsTaken()) {
        ShowLevel();
    } else {
        Sounds()->PlayAudioClip(SoundsUI::Sound::Success);
        Ref<Animator> beckons = multiAdsButton->Find<Animator>();
        beckons->SetEnabled(false);
        PunchScale(multiAdsButton, {kButton, kButton}, kSeconds).Then(For(this, [beckons] {
            beckons->SetEnabled(true);
        }));
        PunchScale(object, {kPanel, kPanel}, kSeconds);
    }
    OnAdWatched.Raise();
}

/// The weapon, then its gold, then the way to it.
void AdSkipLevelPopup::ShowLevel() {
    Close();
    if (!offer->weapon) return;
    Ref<LevelUpPopup> levelUp =
        DisplayManager::Instance()->CreatePopup(levelUpPopupTemplate)->Initialize(offer->weapon);
    levelUp->onPopupDestroyed.Add(Always([weapon = offer->weapon] {
        Ref<CurrencyRewardPopup> gold =
            DisplayManager::Instance()->CreatePopup<CurrencyRewardPopup>(PopupsUI::Type::CurrencyReward);
        gold->Initialize(false)->SetGold(weapon->ItemPrice(), 0)->onPopupDestroyed.Add(Always([weapon] {
            MenuScreenTabManager::OpenSuitableWeaponPathFromAnywhere(weapon);
        }));
    }));
}

}  // namespace Zandrel
