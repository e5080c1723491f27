#include "game/menu/shop/LevelTicketOffer.h"

#include "game/collection/RemoteConfigManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/rewards/Rewards.h"
#include "game/menu/shop/OfferReminder.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(LevelTicketOfferManager);
COMPONENT(LevelTicketOfferPopup);

using Keys = DataManagerKeys;

namespace {
constexpr const char *kTag = "TICKET_OFFER_POPUP", *kNotification = "levelticket_offer_noti";
constexpr double kLongerSeconds = 600;
}  // namespace

void LevelTicketOfferManager::OnCreated() {
    Singleton::OnCreated();
    if (!IsInstance()) return;
    offerExpiresAt = std::nullopt;
    if (!DataManager::LoadBool(Keys::LEVEL_TICKET_OFFER_SHOWN)) {
        if (PlayerLevelManager::Instance()->CurrentLevel() >= startOfferAtLevel) StartLevelTicketOffer();
    } else if (!DataManager::LoadBool(Keys::LEVEL_TICKET_OFFER_CLAIMED)) {
        DateTime now = DateTime::Now(), end = DataManager::LoadDateTime(Keys::LEVEL_TICKET_OFFER_UNTIL, now);
        if (end > now) offerExpiresAt = end;
    }
    if (!offerExpiresAt.Get()) NotificationManager::Instance()->CancelNotification(kNotification);
    NotificationManager::OnPermissionChange.Add(this, &LevelTicketOfferManager::ScheduleNotification);
}

int LevelTicketOfferManager::AdsToWatch() {
    return std::max(1, RemoteConfigManager::GetCount("ticket_offer_ad_amount", 5));
}

void LevelTicketOfferManager::StartLevelTicketOffer() {
    offerExpiresAt = DateTime::Now().AddSeconds(makeOffersExpireQuickly ? 60 : offerDurationSeconds);
    DataManager::Save(true, Keys::LEVEL_TICKET_OFFER_SHOWN);
    DataManager::Save(**offerExpiresAt, Keys::LEVEL_TICKET_OFFER_UNTIL);
    MenuPopupQueue::Add({levelTicketOfferPopupTemplate,
                         [](Ref<UIPopup> popup) {
                             popup.As<LevelTicketOfferPopup>()->Initialize(LevelTicketOfferPopup::Source::MenuQueue);
                         },
                         kTag, [] { return offerExpiresAt.Get() && DateTime::Now() < **offerExpiresAt; }},
                        {kTag});
    ScheduleNotification(true);
}

void LevelTicketOfferManager::ScheduleNotification(bool hasPermission) {
    if (hasPermission && offerExpiresAt.Get())
        RemindOfOffer(kNotification, **offerExpiresAt, notiTitle, notiSubtitle, levelTicketL.Value());
}

void LevelTicketOfferManager::AdWatched() {
    if (DataManager::LoadBool(Keys::LEVEL_TICKET_OFFER_CLAIMED)) return;
    int watched = DataManager::LoadInt(Keys::LEVEL_TICKET_OFFER_ADS_WATCHED) + 1;
    DataManager::Save(watched, Keys::LEVEL_TICKET_OFFER_ADS_WATCHED);
    if (watched < AdsToWatch()) return IncreaseActiveOfferTime();
    ActiveOfferBought();
    Rewards::PayAndShow(RewardType::LevelTicket, 1);
}

void LevelTicketOfferManager::IncreaseActiveOfferTime() {
    if (!offerExpiresAt.Get()) return;
    offerExpiresAt = (*offerExpiresAt)->AddSeconds(kLongerSeconds);
    DataManager::Save(**offerExpiresAt, Keys::LEVEL_TICKET_OFFER_UNTIL);
    OnActiveOfferTimeIncrease.Raise();
}

void LevelTicketOfferManager::ActiveOfferBought() {
    offerExpiresAt = DateTime::Now();
    DataManager::Save(**offerExpiresAt, Keys::LEVEL_TICKET_OFFER_UNTIL);
    DataManager::Save(true, Keys::LEVEL_TICKET_OFFER_CLAIMED);
    NotificationManager::Instance()->CancelNotification(kNotification);
    OnActiveOfferBought.Raise();
}

// --- the popup

Ref<LevelTicketOfferPopup> LevelTicketOfferPopup::Initialize(Source from) {
    source = from;
    LevelTicketOfferManager::OnActiveOfferTimeIncrease.Add(this, &LevelTicketOfferPopup::StartTimer);
    timerDateTime->onTimerExpired.Add(For(this, [this] { Close(); }));
    timerDateTime->ShowOn(timerLabel);
    UpdateAdText();
    StartTimer();
    return this;
}

void LevelTicketOfferPopup::UpdateAdText() {
    std::string text = std::to_string(DataManager::LoadInt(Keys::LEVEL_TICKET_OFFER_ADS_WATCHED)) + "/" +
                       std::to_string(LevelTicketOfferManager::AdsToWatch());
    Write(adsAmountText, text);
}

void LevelTicketOfferPopup::StartTimer() { timerDateTime->CountTo(LevelTicketOfferManager::OfferExpiresAt()); }

void LevelTicketOfferPopup::WatchAd() {
    AdManager::Instance()->RewardedAds()->TryShowAd(
        RewardedAdTypes::LevelTicketOffer, [from = source, self = Ref(this)] {
            Analytics::LogCustomEvent("ticket_offer_ad_watched", {{"popup_source", std::string(NameOf(from))}});
            LevelTicketOfferManager::AdWatched();
            if (self) self->ShowWatched();
        });
}

void LevelTicketOfferPopup::ShowWatched() {
    constexpr float kButton = 0.4f, kPanel = 0.2f, kSeconds = 0.5f;
    if (DataManager::LoadBool(Keys::LEVEL_TICKET_OFFER_CLAIMED)) {
        ForceNoCloseSound();
        return Close();
    }
    UpdateAdText();
    adButtonAnimator->SetEnabled(false);
    PunchScale(adButtonAnimator->object, {kButton, kButton}, kSeconds).Then(For(this, [this] {
        adButtonAnimator->SetEnabled(true);
    }));
    PunchScale(object, {kPanel, kPanel}, kSeconds);
    Sounds()->PlayAudioClip(SoundsUI::Sound::Success);
}

}  // namespace Zandrel
