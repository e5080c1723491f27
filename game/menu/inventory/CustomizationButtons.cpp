#include "game/menu/inventory/CustomizationButtons.h"
#include "game/foundation/ExtensionMethods.h"

#include <fmt/format.h>

#include "game/collection/BackgroundData.h"
#include "game/collection/BoxData.h"
#include "game/collection/LimitedEventData.h"
#include "game/collection/NoAdsPass.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/Currencies.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/NotEnoughPopups.h"
#include "game/menu/inventory/AdWeaponManager.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(CustomizationBuyButton);
COMPONENT(CustomizationGoldBuyButton);
COMPONENT(CustomizationAdBuyButton);
COMPONENT(AdBuyButton);
COMPONENT(CustomizationSelectButton);
COMPONENT(CustomizationUnlockInfoButton);

namespace {
using Keys = DataManagerKeys;
constexpr double kSecondsPerHour = 3600;
constexpr float kPunch = 0.4f, kPunchSeconds = 0.5f;
}  // namespace

// --- for gold

Ref<CustomizationGoldBuyButton> CustomizationGoldBuyButton::Initialize(Ref<Customization> customization) {
    assignedCustomization = customization;
    LanguageTextFixer::SetTextLanguageAware(upgradePriceText,
                                            ExtensionMethods::FormatWithSeparators(customization->ItemPrice()));
    return this;
}

void CustomizationGoldBuyButton::OnStarted() {
    GetButton()->onClick.Add(this, &CustomizationGoldBuyButton::BuyUnlockable);
}

void CustomizationGoldBuyButton::BuyUnlockable() {
    if (!assignedCustomization || assignedCustomization->IsUnlocked()) return;
    if (GoldManager::Instance()->TrySpendValue(assignedCustomization->ItemPrice())) return PurchaseItem();
    DisplayManager::Instance()->CreatePopup(notEnoughGoldPopup);
}

void CustomizationGoldBuyButton::PurchaseItem() {
    assignedCustomization->SaveAsUnlocked();
    Sounds()->PlayAudioClip(SoundsUI::Sound::Purchase);
    Ref<DisplayManager> displays = DisplayManager::Instance();
    if (Ref<WeaponCustomization> skin = assignedCustomization.As<WeaponCustomization>()) {
        displays->CreatePopup<WeaponUnlockedPopup>(PopupsUI::Type::Unlocked)
            ->Initialize(skin, true, WeaponUnlockedPopup::Type::WeaponUnlocked);
    } else if (Ref<BoxCustomization> box = assignedCustomization.As<BoxCustomization>()) {
        displays->CreatePopup<BoxUnlockedPopup>(PopupsUI::Type::BoxUnlocked)->Initialize(box);
    } else if (Ref<BackgroundCustomization> scenery = assignedCustomization.As<BackgroundCustomization>()) {
        displays->CreatePopup<BackgroundUnlockedPopup>(PopupsUI::Type::BackgroundUnlocked)->Initialize(scenery);
    }
    DataManager::SaveSavefile();
    OnUnlocked.Raise();
}

// --- for advertisements

Ref<CustomizationAdBuyButton> CustomizationAdBuyButton::Initialize(Ref<Customization> customization, Source from) {
    assignedCustomization = customization;
    source = from;
    ShowCount();
    if (!std::exchange(listens, true)) GetButton()->onClick.Add(For(this, [this] { WatchAd(); }));
    return this;
}

void CustomizationAdBuyButton::ShowCount() {
    LanguageTextFixer::SetTextLanguageAware(
        adsAmountText,
        fmt::format("{}/{}", assignedCustomization->CurrentWatchedAds(), assignedCustomization->AdsToWatch()));
}

RewardedAdTypes CustomizationAdBuyButton::RewardedAdType() const {
    if (assignedCustomization.As<BoxCustomization>()) return RewardedAdTypes::AdBox;
    if (assignedCustomization.As<BackgroundCustomization>()) return RewardedAdTypes::AdBackground;
    return RewardedAdTypes::AdWeapon;
}
std::string CustomizationAdBuyButton::AdEventName() const {
    if (assignedCustomization.As<BoxCustomization>()) return "free_box_ad";
    if (assignedCustomization.As<BackgroundCustomization>()) return "free_bg_ad";
    return assignedCustomization.As<WeaponCustomization>() ? "free_weapon_ad" : "";
}

void CustomizationAdBuyButton::WatchAd() {
    OnAdButtonClicked.Raise();
    if (assignedCustomization->IsUnlocked()) return;
    AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdType(), For(this, [this] { AdReward(); }));
}

void CustomizationAdBuyButton::AdReward() {
    int watched = assignedCustomization->CurrentWatchedAds() + 1;
    assignedCustomization->SaveCurrentWatchedAds(watched);
    ShowCount();
    if (watched >= assignedCustomization->AdsToWatch()) {
        UnlockItem();
    } else {
        Sounds()->PlayAudioClip(SoundsUI::Sound::Success);
        PunchScale(object, {kPunch, kPunch}, kPunchSeconds);
    }
    std::string tracked = assignedCustomization->TrackingName();
    if (!tracked.empty() && !AdEventName().empty()) {
        std::string from(NameOf(source));
        Analytics::LogCustomEvent(AdEventName(), {{"weapon", tracked}, {"popup_source", from}});
        Analytics::LogCustomEvent(AdEventName() + "_" + tracked, {{"popup_source", from}});
    }
    DataManager::SaveSavefile();
    OnAdWatched.Raise();
}

void CustomizationAdBuyButton::UnlockItem() {
    WillUnlock.Raise();
    assignedCustomization->SaveAsUnlocked();
    OnUnlocked.Raise();
}

// --- with a limit for the day

Ref<CustomizationAdBuyButton> AdBuyButton::Initialize(Ref<Customization> customization, Source from) {
    assignedWeaponCustomization = customization.As<WeaponCustomization>();
    if (Ref<WeaponCustomization> skin = assignedWeaponCustomization) {
        double window = debugTimeout ? debugTimeoutSeconds : AdWeaponManager::adLimitTimeoutHours * kSecondsPerHour;
        DateTime now = DateTime::Now();
        DateTime began =
            DataManager::LoadDateTime(skin->KEY_WEAPON_CUSTOMIZATION_AD_LIMIT_DATE(), now.AddSeconds(-window));
        if (AdsTodayWatched() > 0 && now >= began.AddSeconds(window))
            DataManager::Save(0, skin->KEY_WEAPON_CUSTOMIZATION_ADS_WATCHED_TODAY());
    }
    return CustomizationAdBuyButton::Initialize(customization, from);
}

int AdBuyButton::AdsTodayWatched() const {
    return DataManager::LoadInt(assignedWeaponCustomization->KEY_WEAPON_CUSTOMIZATION_ADS_WATCHED_TODAY());
}

void AdBuyButton::OnStarted() {
    ShowPrice();
    if (!NoAdsPass::RemovedAdsActive) NoAdsPass::OnAdsRemoved.Add(this, &AdBuyButton::ShowPrice);
    if (assignedWeaponCustomization) AdWeaponManager::OnWeaponAdWatched.Add(this, &AdBuyButton::UpdateState);
}

void AdBuyButton::ShowPrice() {
    bool free = NoAdsPass::RemovedAdsActive && AllowForFreeWithPremium;
    freeText->object->SetActive(free);
    adsAmountText->object->SetActive(!free);
}

void AdBuyButton::UpdateState(Ref<WeaponCustomization> watched) {
    if (assignedWeaponCustomization && watched->Id() == assignedWeaponCustomization->Id()) ShowCount();
}

void AdBuyButton::WatchAd() {
    if (assignedCustomization->IsUnlocked()) return;
    if (NoAdsPass::RemovedAdsActive && AllowForFreeWithPremium) return UnlockItem();
    int limit = assignedWeaponCustomization ? assignedWeaponCustomization->DailyAdAmountLimit() : 0;
    if (limit <= 0 || AdsTodayWatched() < limit) return CustomizationAdBuyButton::WatchAd();
    OnAdButtonClicked.Raise();
    Ref<AdLimitPopup> popup = DisplayManager::Instance()->CreatePopup(adLimitPopup);
    popup->Initialize(assignedWeaponCustomization);
    OnAdLimitPopup.Raise(popup);
}

void AdBuyButton::AdReward() {
    Ref<WeaponCustomization> skin = assignedWeaponCustomization;
    if (skin) {
        int today = AdsTodayWatched();
        if (today == 0) DataManager::Save(DateTime::Now(), skin->KEY_WEAPON_CUSTOMIZATION_AD_LIMIT_DATE());
        DataManager::Save(today + 1, skin->KEY_WEAPON_CUSTOMIZATION_ADS_WATCHED_TODAY());
    }
    CustomizationAdBuyButton::AdReward();
    if (skin) AdWeaponManager::WeaponAdWatched(skin);
}

void AdBuyButton::UnlockItem() {
    CustomizationAdBuyButton::UnlockItem();
    Ref<DisplayManager> displays = DisplayManager::Instance();
    if (assignedWeaponCustomization) {
        displays->CreatePopup(weaponUnlockedPopup)
            ->Initialize(assignedWeaponCustomization, source != Source::OfferPopupCodeField,
                         WeaponUnlockedPopup::Type::WeaponUnlocked);
    } else if (Ref<BoxCustomization> box = assignedCustomization.As<BoxCustomization>()) {
        displays->CreatePopup(boxUnlockedPopup)->Initialize(box);
    } else if (Ref<BackgroundCustomization> scenery = assignedCustomization.As<BackgroundCustomization>()) {
        displays->CreatePopup(backgroundUnlockedPopup)->Initialize(scenery);
    }
}

// --- to put it on

Ref<CustomizationSelectButton> CustomizationSelectButton::Initialize(Ref<Customization> customization) {
    assignedCustomization = customization;
    if (!std::exchange(listens, true))
        GetButton()->onClick.Add(this, &CustomizationSelectButton::SelectAssignedCustomization);
    return this;
}

void CustomizationSelectButton::SelectAssignedCustomization() {
    if (!assignedCustomization || !assignedCustomization->IsUnlocked()) return;
    if (!onlySelectBase) {
        if (assignedCustomizations.empty()) assignedCustomization->SaveAsSelected();
        for (Ref<Customization> each : assignedCustomizations) each->SaveAsSelected();
    }
    assignedCustomization->BelongsTo()->SaveAsSelected();
    Sounds()->PlayAudioClip(SoundsUI::Sound::Select);
}

// --- how to get it

Ref<CustomizationUnlockInfoButton> CustomizationUnlockInfoButton::Initialize(Ref<Customization> customization,
                                                                             Callback<> onUnlockButtonClick) {
    assignedCustomization = customization;
    clicked = onUnlockButtonClick;
    bool forAds = customization->AdsToWatch() > 0 && !customization->IsSpecialAdOffer();
    freeBadge->SetActive(forAds || (customization->HasSpecialUnlockCondition() && !customization->IsCodeItem()));
    secretBadge->SetActive(customization->IsCodeItem());
    vipBadge->SetActive(customization->IsUnlockableThroughBundle());
    return this;
}

void CustomizationUnlockInfoButton::OnStarted() {
    GetButton()->onClick.Add(this, &CustomizationUnlockInfoButton::GoToWeaponUnlockPlace);
}

void CustomizationUnlockInfoButton::GoToWeaponUnlockPlace() {
    Ref<Customization> item = assignedCustomization;
    clicked();
    Ref<DisplayManager> displays = DisplayManager::Instance();
    Ref<WeaponCustomization> skin = item.As<WeaponCustomization>();
    if (skin && skin->RequiredPlayerLevel() > 0) {
        MenuScreenTabManager::OpenSuitableWeaponPathFromAnywhere(skin->GetWeaponData());
    } else if (Ref<Object> popup =
                   item->HasSpecialUnlockCondition() ? item->SpecialUnlockConditionPopup() : Ref<Object>()) {
        Ref<UIPopup> condition = popup->Find<UIPopup>();
        if (!displays->IsPopupOfClassShowing(condition->GetClass())) displays->CreatePopup(condition);
    } else if (item->IsUnlockableThroughBundle()) {
        MenuScreenTabManager::OpenShopFromAnywhere(Shop::Section::Offers, item->BundleProduct());
    } else if (item->IsOnlyAvailableDuringEvent()) {
        Ref<LimitedEventData> event = item->OnlyAvailableDuringEventData();
        if (event->IsActiveNow()) return MenuScreenTabManager::OpenEventMenuFromAnywhere();
        std::string range = event->GetLocalizedDateRange(dateFormatL.Value(), eventDateRangeL.Value());
        displays->CreateTextPopup(item->SpecialUnlockConditionInfo().With("$eventTime", range), true);
    } else {
        displays->CreateTextPopup("Error: unkown unlock conditon", true);
    }
}

}  // namespace Zandrel
