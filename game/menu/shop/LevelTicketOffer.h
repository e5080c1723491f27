#pragma once

#include "engine/Controls.h"
#include "game/foundation/TimerDateTime.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

class LevelTicketOfferPopup;

/// Once in a player's life: a level ticket for some advertisements. Each of them makes the offer last longer.
class LevelTicketOfferManager : public Singleton<LevelTicketOfferManager> {
public:
    static inline StaticEvent<> OnActiveOfferBought, OnActiveOfferTimeIncrease;
    static int AdsToWatch();
    static std::optional<DateTime> OfferExpiresAt() { return offerExpiresAt; }
    /// Counts for the ticket, which comes with the last one. Also when the player has left the menu.
    static void AdWatched();

protected:
    void OnCreated() override;

private:
    void StartLevelTicketOffer();
    static void IncreaseActiveOfferTime();
    static void ActiveOfferBought();
    void ScheduleNotification(bool hasPermission);
    int startOfferAtLevel = 0, offerDurationSeconds = 0;
    bool makeOffersExpireQuickly = false;
    Ref<LevelTicketOfferPopup> levelTicketOfferPopupTemplate;
    LocalizedString notiTitle, notiSubtitle, levelTicketL;
    EDITOR_FIELDS(LevelTicketOfferManager, Singleton<LevelTicketOfferManager>, startOfferAtLevel, offerDurationSeconds,
                  makeOffersExpireQuickly, levelTicketOfferPopupTemplate, notiTitle, notiSubtitle, levelTicketL)
    static inline PerRun<std::optional<DateTime>> offerExpiresAt;
};

class LevelTicketOfferPopup : public UIPopup {
public:
    enum class Source { MenuQueue, MenuSidebar, WeaponPathBonusButtons };
    Ref<LevelTicketOfferPopup> Initialize(Source source);
    void WatchAd();

private:
    void StartTimer();
    void UpdateAdText();
    void ShowWatched();
    Ref<TimerDateTime> timerDateTime;
    Ref<Label> timerLabel;
    Ref<Animator> adButtonAnimator;
    Ref<Label> adsAmountText;
    EDITOR_FIELDS(LevelTicketOfferPopup, UIPopup, timerDateTime, timerLabel, adButtonAnimator, adsAmountText)
    OPERATIONS(WatchAd)
    Source source{};
};
ENUM_NAMES(LevelTicketOfferPopup::Source, MenuQueue, MenuSidebar, WeaponPathBonusButtons)

}  // namespace Zandrel
