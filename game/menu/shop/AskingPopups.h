#pragma once

#include "engine/Image.h"
#include "game/menu/MoneyFunnelPopup.h"

namespace Zandrel {

class RatingPopup;

/// Knows whether the player has rated the game, and asks him to.
class RateAppManager : public Singleton<RateAppManager> {
public:
    enum class Result { Success, NoConnection };
    static inline StaticEvent<> onAppRated;
    static bool AppRated();
    int NeededLevelForAppRating() const { return neededLevelForAppRating; }
    void TryRateApp(Callback<Result> answered);

protected:
    void OnCreated() override;

private:
    Ref<RatingPopup> ratingPopup;
    int waitingForReviewDuration = 0, neededLevelForAppRating = 0, forceAppRatingPopupAtLevel = 0;  // seconds, levels
    LocalizedString notConnectedTextL, waitingForReviewL;
    EDITOR_FIELDS(RateAppManager, Singleton<RateAppManager>, ratingPopup, waitingForReviewDuration,
                  neededLevelForAppRating, forceAppRatingPopupAtLevel, notConnectedTextL, waitingForReviewL)
};

/// A level ticket for some stars.
class RatingPopup : public MoneyFunnelPopup {
public:
    enum class PopupSource { None, MenuButton, WeaponPathButton, TicketSelectionButton, Forced };
    Ref<RatingPopup> SetPopupSource(PopupSource source);
    bool CanBeShown() const override { return !RateAppManager::AppRated(); }
    void RateAppButtonClick();

private:
    EDITOR_FIELDS(RatingPopup, MoneyFunnelPopup)
    OPERATIONS(RateAppButtonClick)
    PopupSource popupSource = PopupSource::None;
};
ENUM_NAMES(RatingPopup::PopupSource, None, MenuButton, WeaponPathButton, TicketSelectionButton, Forced)

/// Experience for who looks in at the players' community, once.
class JoinDiscordPopup : public MoneyFunnelPopup {
public:
    enum class PopupSource { None, MenuSidebar, SettingsMenu, ForcedPopup };
    static inline StaticEvent<> OnDiscordJoined;
    void SetPopupSource(PopupSource source) { popupSource = source; }
    bool CanBeShown() const override;
    void JoinDiscord();

protected:
    void OnStarted() override;

private:
    int xpReward = 0;
    Ref<Object> xpImage;
    Ref<Object> freeXPText;
    EDITOR_FIELDS(JoinDiscordPopup, MoneyFunnelPopup, xpReward, xpImage, freeXPText)
    OPERATIONS(JoinDiscord)
    PopupSource popupSource = PopupSource::None;
};
ENUM_NAMES(JoinDiscordPopup::PopupSource, None, MenuSidebar, SettingsMenu, ForcedPopup)

/// A level ticket for leave to remind the player, once.
class NotificationPopup : public UIPopup {
public:
    enum class PopupSource { None, MenuButton, WeaponPathButton, DailyReward };
    Ref<NotificationPopup> SetPopupSource(PopupSource source);
    void RequestPermission();

protected:
    void OnCreated() override;

private:
    Ref<Object> rewardButton, defaultButton;
    EDITOR_FIELDS(NotificationPopup, UIPopup, rewardButton, defaultButton)
    OPERATIONS(RequestPermission)
    PopupSource popupSource = PopupSource::None;
};
ENUM_NAMES(NotificationPopup::PopupSource, None, MenuButton, WeaponPathButton, DailyReward)

}  // namespace Zandrel
