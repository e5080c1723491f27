#include "game/menu/shop/AdWeaponSpecialOffer.h"

#include "game/collection/WeaponData.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Records.h"
#include "game/foundation/Timer.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/shop/OfferReminder.h"
#include "game/round/Statistics.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(AdWeaponSpecialOfferManager);
COMPONENT(AdWeaponSpecialOfferManagerNotifications);
COMPONENT(AdWeaponSpecialOfferPopup);

namespace {
constexpr const char *kTag = "_adWeaponSpecialOfferPopup", *kNotification = "specialAdWeapon_offer_noti";
constexpr double kOfferSeconds = 12 * 3600, kLongerSeconds = 600;
}  // namespace

void AdWeaponSpecialOfferManager::OnCreated() {
    Singleton::OnCreated();
    if (!IsInstance()) return;
    menuVisists = menuVisists + 1;
    DataManager::onBeforeSavingSavefile.Add(this, &AdWeaponSpecialOfferManager::OnBeforeSavingSavefile);
    data = Records::Load<Data>(DataManagerKeys::AD_WEAPON_SPECIAL_OFFER_MANAGER_DATA);
    for (const SpecialAdOffer& each : _specialAdOffers) {
        if (each.specialOfferWeapon->Id() == data.ActiveOfferWeaponCustomizationId) Activate(each.specialOfferWeapon);
    }
    active || menuVisists <= 1 || Statistics::SessionGameCount() <= 0 ? CheckForExpiredOffer() : CheckForNewOffer();
}

void AdWeaponSpecialOfferManager::Activate(Ref<WeaponCustomization> skin) {
    active = skin;
    skin->OnUnlocked.Add(this, &AdWeaponSpecialOfferManager::OnUnlocked);
}

void AdWeaponSpecialOfferManager::CheckForNewOffer() {
    std::vector<std::string>& shown = data.AlreadyShownAdOfferIds;
    auto isNew = [&](const SpecialAdOffer& each) {
        return PlayerLevelManager::Instance()->CurrentLevel() >= each.startOfferAtLevel &&
               !each.specialOfferWeapon->IsUnlocked() &&
               std::find(shown.begin(), shown.end(), each.specialOfferWeapon->Id()) == shown.end();
    };
    auto next = std::find_if(_specialAdOffers.begin(), _specialAdOffers.end(), isNew);
    if (next == _specialAdOffers.end()) return;
    Activate(next->specialOfferWeapon);
    shown.push_back(active->Id());
    data.ActiveOfferExpiresAt = DateTime::Now().AddSeconds(makeOffersExpireQuickly ? 60 : kOfferSeconds);
    OnNewActiveOffer.Raise();
    MenuPopupQueue::Add({_adWeaponSpecialOfferPopup,
                         [](Ref<UIPopup> popup) {
                             popup.As<AdWeaponOfferPopup>()->Initialize(
                                 Instance()->active, CustomizationAdBuyButton::Source::SpecialAdOfferMenuQueue);
                         },
                         kTag, [] { return static_cast<bool>(Instance()->ActiveOfferWeaponCustomization()); }},
                        {kTag});
}

Ref<WeaponCustomization> AdWeaponSpecialOfferManager::ActiveOfferWeaponCustomization() {
    CheckForExpiredOffer();
    return active;
}

void AdWeaponSpecialOfferManager::CheckForExpiredOffer() {
    if (!active) return;
    if (!active->IsUnlocked() && !(data.ActiveOfferExpiresAt && *data.ActiveOfferExpiresAt <= DateTime::Now())) return;
    active->OnUnlocked.Remove(this, &AdWeaponSpecialOfferManager::OnUnlocked);
    active = {};
    data.ActiveOfferExpiresAt.reset();
    data.ActiveOfferWeaponCustomizationId.reset();
    OnActiveOfferExpired.Raise();
}

void AdWeaponSpecialOfferManager::IncreaseActiveOfferTime() {
    if (!active || !data.ActiveOfferExpiresAt) return;
    data.ActiveOfferExpiresAt = data.ActiveOfferExpiresAt->AddSeconds(kLongerSeconds);
    OnActiveOfferTimeIncrease.Raise();
}

void AdWeaponSpecialOfferManager::OnBeforeSavingSavefile() {
    data.ActiveOfferWeaponCustomizationId = active ? std::optional(active->Id()) : std::nullopt;
    Records::Save(data, DataManagerKeys::AD_WEAPON_SPECIAL_OFFER_MANAGER_DATA);
}

// --- the reminder

void AdWeaponSpecialOfferManagerNotifications::OnStarted() {
    AdWeaponSpecialOfferManager::OnNewActiveOffer.Add(For(this, [this] { ScheduleNotification(true); }));
    AdWeaponSpecialOfferManager::OnActiveOfferExpired.Add(
        For(this, [] { NotificationManager::Instance()->CancelNotification(kNotification); }));
    NotificationManager::OnPermissionChange.Add(this, &AdWeaponSpecialOfferManagerNotifications::ScheduleNotification);
    // An offer may have begun before this one heard of it.
    std::optional<DateTime> end = AdWeaponSpecialOfferManager::Instance()->ActiveOfferExpiresAt();
    if (!end || !IsNearlyOver(*end)) ScheduleNotification(true);
}

void AdWeaponSpecialOfferManagerNotifications::ScheduleNotification(bool hasPermission) {
    Ref<AdWeaponSpecialOfferManager> manager = AdWeaponSpecialOfferManager::Instance();
    Ref<WeaponCustomization> skin = manager->ActiveOfferWeaponCustomization();
    if (!skin) return NotificationManager::Instance()->CancelNotification(kNotification);
    if (!hasPermission || !manager->ActiveOfferExpiresAt()) return;
    RemindOfOffer(kNotification, *manager->ActiveOfferExpiresAt(), notiTitle, notiSubtitle,
                  skin->UnlockableName().Value());
}

// --- the popup

Ref<AdWeaponOfferPopup> AdWeaponSpecialOfferPopup::Initialize(Ref<WeaponCustomization> skin,
                                                              CustomizationAdBuyButton::Source source) {
    adBuyButton->AllowForFreeWithPremium = false;
    AdWeaponOfferPopup::Initialize(skin, source);
    Write(titleTextLocalizer, specialOfferStringL);
    unbeatableOfferBadge->SetActive(true);
    AdWeaponSpecialOfferManager::OnActiveOfferTimeIncrease.Add(this, &AdWeaponSpecialOfferPopup::StartTimer);
    timerDateTime->onTimerExpired.Add(For(this, [this] { Close(); }));
    timerDateTime->ShowOn(timerLabel);
    StartTimer();
    return this;
}

void AdWeaponSpecialOfferPopup::StartTimer() {
    timerDateTime->CountTo(AdWeaponSpecialOfferManager::Instance()->ActiveOfferExpiresAt());
}

void AdWeaponSpecialOfferPopup::OnAdButtonClicked() {
    AdWeaponOfferPopup::OnAdButtonClicked();
    AdWeaponSpecialOfferManager::Instance()->IncreaseActiveOfferTime();
}

}  // namespace Zandrel
