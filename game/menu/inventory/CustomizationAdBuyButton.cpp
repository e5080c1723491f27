#include "game/menu/inventory/CustomizationAdBuyButton.h"

#include <fmt/format.h>

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BackgroundData.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/BoxData.h"
#include "game/collection/NoAdsPass.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/inventory/AdWeaponManager.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(CustomizationAdBuyButton);
COMPONENT(AdBuyButton);

namespace {
using Keys = DataManagerKeys;
constexpr float kPunch = 0.4f, kPunchSeconds = 0.5f;

RewardedAdTypes RewardedAdType(const Customization& look) {
    if (dynamic_cast<const BoxCustomization*>(&look)) return RewardedAdTypes::AdBox;
    return dynamic_cast<const BackgroundCustomization*>(&look) ? RewardedAdTypes::AdBackground
                                                               : RewardedAdTypes::AdWeapon;
}

int WatchedToday(const WeaponCustomization& skin) {
    return AdWeaponManager::SecondsOfAdLimit(skin) > 0
               ? DataManager::LoadInt(skin.KEY_WEAPON_CUSTOMIZATION_ADS_WATCHED_TODAY())
               : 0;
}
void CountForToday(const WeaponCustomization& skin) {
    int today = WatchedToday(skin);
    if (today == 0) DataManager::Save(DateTime::Now(), skin.KEY_WEAPON_CUSTOMIZATION_AD_LIMIT_DATE());
    DataManager::Save(today + 1, skin.KEY_WEAPON_CUSTOMIZATION_ADS_WATCHED_TODAY());
}

void LogAdFor(const Customization& look, const std::string& from) {
    if (look.TrackingName().empty()) return;
    RewardedAdTypes type = RewardedAdType(look);
    std::string event = type == RewardedAdTypes::AdBox          ? "free_box_ad"
                        : type == RewardedAdTypes::AdBackground ? "free_bg_ad"
                                                                : "free_weapon_ad";
    Analytics::LogCustomEvent(event, {{"weapon", look.TrackingName()}, {"popup_source", from}});
    Analytics::LogCustomEvent(event + "_" + look.TrackingName(), {{"popup_source", from}});
}
}  // namespace

Ref<CustomizationAdBuyButton> CustomizationAdBuyButton::Initialize(Ref<Customization> customization, Source from) {
    assignedCustomization = customization;
    source = from;
    ShowPrice();
    return this;
}

void CustomizationAdBuyButton::OnStarted() {
    GetButton()->onClick.Add(this, &CustomizationAdBuyButton::WatchAd);
    KeepUpToDate(this, &CustomizationAdBuyButton::ShowPrice);
}

void CustomizationAdBuyButton::ShowPrice() {
    Write(adsAmountText,
          fmt::format("{}/{}", assignedCustomization->CurrentWatchedAds(), assignedCustomization->AdsToWatch()));
}

void CustomizationAdBuyButton::WatchAd() {
    OnAdButtonClicked.Raise();
    if (assignedCustomization->IsUnlocked()) return;
    AdManager::Instance()->RewardedAds()->TryShowAd(
        RewardedAdType(*assignedCustomization), [look = assignedCustomization, from = source, self = Ref(this)] {
            bool isShown = self && self->assignedCustomization == look;
            AdReward(look, from, isShown ? self : Ref<CustomizationAdBuyButton>());
        });
}

void CustomizationAdBuyButton::AdReward(Ref<Customization> look, Source source, Ref<CustomizationAdBuyButton> button) {
    Ref<WeaponCustomization> skin = look.As<WeaponCustomization>();
    if (skin) CountForToday(*skin);
    look->SaveCurrentWatchedAds(look->CurrentWatchedAds() + 1);
    LogAdFor(*look, std::string(NameOf(source)));
    if (look->CurrentWatchedAds() >= look->AdsToWatch()) {
        UnlockItem(look, source, button);
    } else if (button) {
        Sounds()->PlayAudioClip(SoundsUI::Sound::Success);
        PunchScale(button->object, {kPunch, kPunch}, kPunchSeconds);
    }
    if (button) button->OnAdWatched.Raise();
}

void CustomizationAdBuyButton::UnlockItem(Ref<Customization> look, Source source,
                                          Ref<CustomizationAdBuyButton> button) {
    if (look->IsUnlocked()) return;
    if (button) button->WillUnlock.Raise();
    look->SaveAsUnlocked();
    if (button) button->OnUnlocked.Raise();
    ShowcasePopup::Open(look, source != Source::OfferPopupCodeField);
}

// --- with a limit for the day

void AdBuyButton::OnStarted() {
    constexpr double kHour = 3600;
    CustomizationAdBuyButton::OnStarted();
    if (debugTimeout) AdWeaponManager::adLimitTimeoutHours = debugTimeoutSeconds / kHour;
}

void AdBuyButton::ShowPrice() {
    bool free = NoAdsPass::RemovedAdsActive && AllowForFreeWithPremium;
    freeText->object->SetActive(free);
    adsAmountText->object->SetActive(!free);
    CustomizationAdBuyButton::ShowPrice();
}

void AdBuyButton::WatchAd() {
    if (assignedCustomization->IsUnlocked()) return;
    if (NoAdsPass::RemovedAdsActive && AllowForFreeWithPremium) return UnlockItem(assignedCustomization, source, this);
    Ref<WeaponCustomization> skin = assignedCustomization.As<WeaponCustomization>();
    int limit = skin ? skin->DailyAdAmountLimit() : 0;
    if (limit <= 0 || WatchedToday(*skin) < limit) return CustomizationAdBuyButton::WatchAd();
    OnAdButtonClicked.Raise();
    Ref<AdLimitPopup> popup = DisplayManager::Instance()->CreatePopup(adLimitPopup);
    popup->Initialize(skin);
    OnAdLimitPopup.Raise(popup);
}

}  // namespace Zandrel
