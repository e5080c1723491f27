#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Timer.h"
#include "game/foundation/TimerDateTime.h"
#include "game/foundation/online/NotificationManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/shop/AskingPopups.h"
#include "game/menu/shop/LevelTicketOffer.h"

namespace Zandrel {

/// A button beside the path of weapons that promises a level ticket. It is there while there is a reason.
class BonusButtonHandler : public Component {
public:
    void TryAddButton() {
        if (instantiatedButton || !IsWanted()) return;
        instantiatedButton = Instantiate(Template(), Ref<Object>(object));
        instantiatedButton->Find<Button>()->onClick.Add(For(this, [this] { OpenPopup(); }));
        ListenForEnd();
    }

protected:
    virtual bool IsWanted() const = 0;
    virtual Ref<Object> Template() const = 0;
    virtual void OpenPopup() = 0;
    virtual void ListenForEnd() = 0;
    void RemoveButton() {
        if (instantiatedButton) Destroy(instantiatedButton);
        instantiatedButton = {};
    }

private:
    EDITOR_FIELDS(BonusButtonHandler, Component)
    Ref<Object> instantiatedButton;
};
COMPONENT(BonusButtonHandler);

/// Counts down to the end of the offer.
class LevelTicketOfferBonusButton : public Component {
protected:
    void OnStarted() override {
        LevelTicketOfferManager::OnActiveOfferTimeIncrease.Add(this, &LevelTicketOfferBonusButton::StartTimer);
        timerDateTime->ShowOn(timerLabel);
        timerDateTime->onTimerExpired.Add(For(this, [this] { Destroy(Ref<Object>(object)); }));
        StartTimer();
    }

private:
    void StartTimer() { timerDateTime->CountTo(LevelTicketOfferManager::Instance()->OfferExpiresAt()); }
    Ref<Button> button;
    Ref<TimerDateTime> timerDateTime;
    Ref<Label> timerLabel;
    EDITOR_FIELDS(LevelTicketOfferBonusButton, Component, button, timerDateTime, timerLabel)
};
COMPONENT(LevelTicketOfferBonusButton);

/// Promises the reward only while there is one.
class EnableNotiBonusButton : public Component {
protected:
    void OnStarted() override {
        bool rewarded = DataManager::LoadBool(DataManagerKeys::REWARDED_FOR_NOTIFICATIONS);
        notificationDefaultLayout->SetActive(rewarded);
        notificationRewardLayout->SetActive(!rewarded);
    }

private:
    Ref<Button> button;
    Ref<Object> notificationDefaultLayout, notificationRewardLayout;
    EDITOR_FIELDS(EnableNotiBonusButton, Component, button, notificationDefaultLayout, notificationRewardLayout)
};
COMPONENT(EnableNotiBonusButton);

class LevelTicketOfferBonusButtonHandler : public BonusButtonHandler {
    bool IsWanted() const override { return LevelTicketOfferManager::Instance()->OfferExpiresAt().has_value(); }
    Ref<Object> Template() const override { return levelTicketOfferBonusButtonTemplate; }
    void OpenPopup() override {
        DisplayManager::Instance()
            ->CreatePopup(levelTicketOfferPopupTemplate)
            ->Initialize(LevelTicketOfferPopup::Source::WeaponPathBonusButtons);
    }
    void ListenForEnd() override {
        LevelTicketOfferManager::OnActiveOfferBought.Add(this, &LevelTicketOfferBonusButtonHandler::RemoveButton);
    }
    Ref<Object> levelTicketOfferBonusButtonTemplate;
    Ref<LevelTicketOfferPopup> levelTicketOfferPopupTemplate;
    EDITOR_FIELDS(LevelTicketOfferBonusButtonHandler, BonusButtonHandler, levelTicketOfferBonusButtonTemplate,
                  levelTicketOfferPopupTemplate)
};
COMPONENT(LevelTicketOfferBonusButtonHandler);

class EnableNotiBonusButtonHandler : public BonusButtonHandler {
    bool IsWanted() const override {
        return !NotificationManager::HasPermission() &&
               PlayerLevelManager::Instance()->CurrentLevel() >=
                   NotificationManager::Instance()->ShowNotificationButtonAtLevel();
    }
    Ref<Object> Template() const override { return notiBonusButtonTemplate; }
    void OpenPopup() override {
        DisplayManager::Instance()
            ->CreatePopup(notificationPopupTemplate)
            ->SetPopupSource(NotificationPopup::PopupSource::WeaponPathButton);
    }
    void ListenForEnd() override {
        NotificationManager::OnPermissionChange.Add(For(this, [this](bool granted) {
            if (granted) RemoveButton();
        }));
    }
    Ref<Object> notiBonusButtonTemplate;
    Ref<NotificationPopup> notificationPopupTemplate;
    EDITOR_FIELDS(EnableNotiBonusButtonHandler, BonusButtonHandler, notiBonusButtonTemplate, notificationPopupTemplate)
};
COMPONENT(EnableNotiBonusButtonHandler);

class AppRatingBonusButtonHandler : public BonusButtonHandler {
    bool IsWanted() const override {
        return !RateAppManager::AppRated() &&
               PlayerLevelManager::Instance()->CurrentLevel() >= RateAppManager::Instance()->NeededLevelForAppRating();
    }
    Ref<Object> Template() const override { return appRatingBonusButtonTemplate; }
    void OpenPopup() override {
        DisplayManager::Instance()
            ->CreatePopup(ratingPopupTemplate)
            ->SetPopupSource(RatingPopup::PopupSource::WeaponPathButton);
    }
    void ListenForEnd() override { RateAppManager::onAppRated.Add(this, &AppRatingBonusButtonHandler::RemoveButton); }
    Ref<Object> appRatingBonusButtonTemplate;
    Ref<RatingPopup> ratingPopupTemplate;
    EDITOR_FIELDS(AppRatingBonusButtonHandler, BonusButtonHandler, appRatingBonusButtonTemplate, ratingPopupTemplate)
};
COMPONENT(AppRatingBonusButtonHandler);

/// Asks them in the order in which the buttons stand.
class BonusButtonOrderHandler : public Component {
protected:
    void OnStarted() override {
        if (levelTicketOfferBonusButtonHandler) levelTicketOfferBonusButtonHandler->TryAddButton();
        if (enableNotiBonusButtonHandler) enableNotiBonusButtonHandler->TryAddButton();
        if (appRatingBonusButtonHandler) appRatingBonusButtonHandler->TryAddButton();
    }

private:
    Ref<LevelTicketOfferBonusButtonHandler> levelTicketOfferBonusButtonHandler;
    Ref<EnableNotiBonusButtonHandler> enableNotiBonusButtonHandler;
    Ref<AppRatingBonusButtonHandler> appRatingBonusButtonHandler;
    EDITOR_FIELDS(BonusButtonOrderHandler, Component, levelTicketOfferBonusButtonHandler, enableNotiBonusButtonHandler,
                  appRatingBonusButtonHandler)
};
COMPONENT(BonusButtonOrderHandler);

}  // namespace Zandrel
