#include "game/menu/shop/AskingPopups.h"

#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/online/NetworkManager.h"
#include "game/foundation/online/NotificationManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/MoneyFunnelPopup.h"
#include "game/menu/rewards/Rewards.h"
#include "services/Links.h"
#include "services/Settings.h"
#include "services/Updates.h"

namespace Zandrel {

COMPONENT(RateAppManager);
COMPONENT(RatingPopup);
COMPONENT(JoinDiscordPopup);
COMPONENT(NotificationPopup);

using Keys = DataManagerKeys;

// --- stars

bool RateAppManager::AppRated() { return DataManager::LoadBool(Keys::APP_RATED); }

void RateAppManager::OnCreated() {
    constexpr const char* kTag = "RATING_POPUP";
    Singleton::OnCreated();
    if (!IsInstance() || AppRated() || DataManager::LoadBool(Keys::FORCED_APP_RATING_POPUP_SHOWN)) return;
    if (PlayerLevelManager::Instance()->CurrentLevel() < forceAppRatingPopupAtLevel) return;
    MenuPopupQueue::Add({ratingPopup,
                         [](Ref<UIPopup> popup) {
                             DataManager::Save(true, Keys::FORCED_APP_RATING_POPUP_SHOWN);
                             popup.As<RatingPopup>()->SetPopupSource(RatingPopup::PopupSource::Forced);
                         },
                         kTag, [] { return !AppRated(); }},
                        {kTag});
}

void RateAppManager::TryRateApp(Callback<Result> answered) {
    NetworkManager::Instance()->CheckConnectionWithLoadingPopup(
        false, For(this, [this, answered](bool connected) {
            if (!connected) {
                DisplayManager::Instance()->CreateTextPopup(notConnectedTextL, true)->SetErrorPanel();
                return answered(Result::NoConnection);
            }
            services::Updates::AskForStars();
            Ref<LoadingPopup> waiting = DisplayManager::Instance()
                                            ->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading)
                                            ->UpdateText(waitingForReviewL);
            ExtensionMethods::CallAfterDelayUnscaledTime(
                waiting.Get(),
                [waiting, answered] {
                    waiting->Close();
                    if (AppRated()) return;  // in another popup
                    DataManager::Save(true, Keys::APP_RATED);
                    answered(Result::Success);
                    DataManager::SaveSavefile();
                    onAppRated.Raise();
                },
                static_cast<float>(waitingForReviewDuration));
        }));
}

Ref<RatingPopup> RatingPopup::SetPopupSource(PopupSource source) {
    popupSource = source;
    return this;
}

void RatingPopup::RateAppButtonClick() {
    Close();
    RateAppManager::Instance()->TryRateApp(Always([source = popupSource](RateAppManager::Result result) {
        if (result != RateAppManager::Result::Success) return;
        Rewards::PayAndShow(RewardType::LevelTicket, 1);
        Analytics::LogCustomEvent("rate_app", {{"popup_source", std::string(NameOf(source))}});
    }));
}

// --- the community

bool JoinDiscordPopup::CanBeShown() const { return !DataManager::LoadBool(Keys::DISCORD_JOINED); }

void JoinDiscordPopup::OnStarted() {
    MoneyFunnelPopup::OnStarted();
    if (CanBeShown()) return;
    xpImage->SetActive(false);
    freeXPText->SetActive(false);
}

void JoinDiscordPopup::JoinDiscord() {
    Close();
    if (CanBeShown()) {
        Analytics::LogCustomEvent("join_discord", {{"popup_source", std::string(NameOf(popupSource))}});
        Rewards::PayAndShow(RewardType::XP, xpReward);
        DataManager::Save(true, Keys::DISCORD_JOINED);
    }
    services::Links::Open(services::Settings::Get().communityAddress);
    OnDiscordJoined.Raise();
}

// --- reminders

void NotificationPopup::OnCreated() {
    UIPopup::OnCreated();
    bool rewarded = DataManager::LoadBool(Keys::REWARDED_FOR_NOTIFICATIONS);
    rewardButton->SetActive(!rewarded);
    defaultButton->SetActive(rewarded);
}

Ref<NotificationPopup> NotificationPopup::SetPopupSource(PopupSource source) {
    popupSource = source;
    return this;
}

void NotificationPopup::RequestPermission() {
    NotificationManager::Instance()->RequestPermission(
        true, Always([source = popupSource](bool granted) {
            if (!granted || DataManager::LoadBool(Keys::REWARDED_FOR_NOTIFICATIONS)) return;
            DataManager::Save(true, Keys::REWARDED_FOR_NOTIFICATIONS);
            Rewards::PayAndShow(RewardType::LevelTicket, 1);
            Analytics::LogCustomEvent("notification_enable", {{"popup_source", std::string(NameOf(source))}});
            DataManager::SaveSavefile();
        }));
    Close();
}

}  // namespace Zandrel
