// The tab of the running event: its missions at the left, its stall at the right.
#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPreview.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/collection/goals/LimitedEventManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "game/menu/rewards/Rewards.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

namespace {

using Manager = LimitedEventManager;
using ExtensionMethods::FormatWithSeparators;
enum class Mode { Live, ReadOnly, Preview };

}  // namespace

// --- a mission

class EventMissionItemUI : public Component {
public:
    void Setup(const Manager::EventMission& mission, Mode shown, Ref<Picture> coin) {
        missionData = &mission;
        mode = shown;
        for (Ref<Image> icon : rewardIcons) icon->picture = coin;
        rewardButton->onClick.Add(this, &EventMissionItemUI::OnRewardButtonClicked);
        watchAdButton->onClick.Add(this, &EventMissionItemUI::OnWatchEventAdClicked);
        KeepUpToDate(this, &EventMissionItemUI::RefreshUI);
    }

private:
    void RefreshUI() {
        bool live = mode == Mode::Live;
        Manager::MissionState state =
            mode == Mode::Preview ? Manager::MissionState() : Manager::Instance()->StateOf(*missionData);
        size_t step = std::min(static_cast<size_t>(state.CurrentTierIndex), missionData->tiers.size() - 1);
        const MissionTier& tier = missionData->tiers[step];
        bool forAds = tier.missionInfo->Type() == MissionType::WatchEventAd, canClaim = live && state.IsCompleted;
        bool canWatch = live && forAds && !state.IsCompleted && !state.IsFullyCompleted;
        bool secret = mode == Mode::Preview;
        std::string steps = std::to_string(step + 1) + "/" + std::to_string(missionData->tiers.size());
        for (Ref<Label> label : eventCurrencyRewardText)
            Write(label, secret ? "?" : std::to_string(tier.currencyRewardAmount));
        Write(currentTierText, tierStringL.Value() + " " + (secret ? "?/?" : steps));
        Write(missionDescriptionText, secret ? "???" : tier.missionInfo->Text(tier.targetAmount));
        missionIcon->picture = tier.missionInfo->Icon();
        Write(progressText,
              secret ? "? / ?"
                     : FormatWithSeparators(state.CurrentAmount) + " / " + FormatWithSeparators(tier.targetAmount));
        progressSlider->SetMax(static_cast<float>(tier.targetAmount));
        progressSlider->SetValueSilently(static_cast<float>(state.CurrentAmount));
        rewardButton->object->SetActive(canClaim);
        watchAdButton->object->SetActive(canWatch);
        completedOverlay->SetActive(state.IsFullyCompleted);
        rewardIcons.front()->object->Parent()->SetActive(!canClaim && !canWatch && !state.IsFullyCompleted);
    }

    void OnRewardButtonClicked() {
        int reward = Manager::Instance()->CurrentTier(*missionData).currencyRewardAmount;
        if (!Manager::Instance()->StateOf(*missionData).IsCompleted) return;
        Manager::Instance()->ClaimMissionReward(*missionData);
        Rewards::PayAndShow(RewardType::EventCurrency, reward);
        DataManager::SaveSavefile();
    }
    void OnWatchEventAdClicked() {
        // A step that is done waits to be claimed, if this row has gone.
        AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::LimitedEventMission,
                                                        [mission = missionData, self = Ref(this)] {
                                                            Manager::Instance()->CompleteMissionByAdWatch(*mission);
                                                            if (!self) return;
                                                            if (Manager::Instance()->StateOf(*mission).IsCompleted)
                                                                return self->OnRewardButtonClicked();
                                                            Sounds()->PlayAudioClip(SoundsUI::Sound::Success);
                                                        });
    }

    Ref<Image> missionIcon;
    Ref<Label> currentTierText;
    LocalizedString tierStringL;
    Ref<Label> missionDescriptionText, progressText;
    std::vector<Ref<Label>> eventCurrencyRewardText;
    Ref<Slider> progressSlider;
    Ref<Button> rewardButton;
    std::vector<Ref<Image>> rewardIcons;
    Ref<Object> completedOverlay;
    Ref<Button> watchAdButton;
    EDITOR_FIELDS(EventMissionItemUI, Component, missionIcon, currentTierText, tierStringL, missionDescriptionText,
                  progressText, eventCurrencyRewardText, progressSlider, rewardButton, rewardIcons, completedOverlay,
                  watchAdButton)
    const Manager::EventMission* missionData = nullptr;
    Mode mode = Mode::Live;
};
COMPONENT(EventMissionItemUI);

// --- something to buy

class EventShopItemUI : public Component {
public:
    void Setup(const Manager::EventShopItem& item, Mode shown, Ref<LimitedEventData> event) {
        shopItemData = &item;
        mode = shown;
        limitedEvent = event;
        background->picture = item.background;
        ShowPicture();
        eventCurrencyIcon->picture = event->CurrencySprite();
        Write(itemName, item.itemName);
        Write(eventCurrencyCost, mode == Mode::Preview ? "???" : FormatWithSeparators(item.eventCurrencyCost));
        limitedBadge->SetActive(IsExclusive());
        redeemButton->onClick.Add(this, &EventShopItemUI::OnRedeemClicked);
        KeepUpToDate(this, &EventShopItemUI::Refresh);
    }

private:
    bool IsExclusive() const {
        RewardType type = shopItemData->rewardType;
        return type == RewardType::LimitedEventWeapon || type == RewardType::LimitedEventBoxSkins ||
               type == RewardType::LimitedEventBackground;
    }
    /// A scenery looks as it will hang.
    void ShowPicture() {
        bool isScenery = shopItemData->rewardType == RewardType::LimitedEventBackground;
        backgroundGridObject->SetActive(isScenery);
        itemIcon->object->SetActive(!isScenery);
        if (isScenery)
            return WeaponPreview::ShowScenery(*limitedEvent->LimitedEventBackground(),
                                              backgroundGridObject->Find<Image>(), sceneryGrid);
        itemIcon->picture = shopItemData->icon;
        itemIcon->object->SetScale(shopItemData->iconScale);
    }
    int Left() const {
        return limitedEvent->OwnsExclusive(shopItemData->rewardType)
                   ? 0
                   : Manager::Instance()->GetShopItemQuantity(*shopItemData);
    }
    void Refresh() {
        int amount = Rewards::Scaled(shopItemData->rewardType, shopItemData->rewardAmount);
        Write(itemRewardAmount, amount > 1 && mode != Mode::Preview ? "x" + FormatWithSeparators(amount) : "");
        Write(quantity,
              mode == Mode::Preview ? "" : std::to_string(Left()) + "/" + std::to_string(shopItemData->purchaseLimit));
        redeemButton->object->SetActive(mode == Mode::Preview || Left() > 0);
        redeemButton->SetEnabled(mode == Mode::Live);
        soldOutText->SetActive(mode != Mode::Preview && Left() <= 0);
    }

    void OnRedeemClicked() {
        if (Left() <= 0) return CLogger::Log("No quantity left to redeem this item.");
        if (!EventCurrencyManager::Instance()->TrySpendValue(shopItemData->eventCurrencyCost)) {
            DisplayManager::Instance()->CreateTextPopup(noEventCurrencyMessage, true);
            return;
        }
        Manager::Instance()->SetShopItemQuantity(*shopItemData, Left() - 1);
        IsExclusive()
            ? UnlockExclusive()
            : void(Rewards::PayAndShow(shopItemData->rewardType,
                                       Rewards::Scaled(shopItemData->rewardType, shopItemData->rewardAmount)));
        DataManager::SaveSavefile();
        Manager::Instance()->Track("shop_purchase", "itemName", std::string(NameOf(shopItemData->rewardType)));
    }

    void UnlockExclusive() {
        const LimitedEventData& event = *limitedEvent;
        if (shopItemData->rewardType == RewardType::LimitedEventBackground) {
            event.LimitedEventBackground()->SaveAsUnlocked();
            ShowcasePopup::Open(event.LimitedEventBackground());
        } else if (shopItemData->rewardType == RewardType::LimitedEventBoxSkins) {
            for (Ref<BoxCustomization> skin : event.LimitedEventBoxSkins()) skin->SaveAsUnlocked();
            DisplayManager::Instance()
                ->CreatePopup<BoxUnlockedPopup>(PopupsUI::Type::BoxUnlocked)
                ->Initialize(event.LimitedEventBoxSkins(), event.LimitedEventBoxSkinsBundleSprite());
        } else {
            std::vector<PopupQueueItem> popups;
            for (Ref<WeaponCustomization> skin : event.UpgradesToUnlock()) {
                skin->SaveAsUnlocked();
                popups.push_back(ShowcasePopup::InTurn(skin, true));
            }
            if (!event.LimitedEventWeapon()->IsUnlocked()) event.LimitedEventWeapon()->SaveAsUnlocked();
            MenuPopupQueue::ShowHere(popups);
        }
    }

    Ref<Image> background;
    Ref<Object> backgroundGridObject, limitedBadge;
    Ref<Image> sceneryGrid, itemIcon, eventCurrencyIcon;
    Ref<Label> itemName, itemRewardAmount, eventCurrencyCost, quantity;
    Ref<Button> redeemButton;
    Ref<Object> soldOutText;
    LocalizedString noEventCurrencyMessage;
    EDITOR_FIELDS(EventShopItemUI, Component, background, backgroundGridObject, limitedBadge, sceneryGrid, itemIcon,
                  eventCurrencyIcon, itemName, itemRewardAmount, eventCurrencyCost, quantity, redeemButton, soldOutText,
                  noEventCurrencyMessage)
    const Manager::EventShopItem* shopItemData = nullptr;
    Ref<LimitedEventData> limitedEvent;
    Mode mode = Mode::Live;
};
COMPONENT(EventShopItemUI);

// --- the screen

/// Live with a trusted date, read-only without one, and a preview in the week before.
class EventMenuManager : public Component {
public:
    void Reconnect() { ValidatedDateProvider::Instance()->FetchValidDate(true, true, true); }

protected:
    void OnStarted() override { KeepUpToDate(this, &EventMenuManager::Build); }

private:
    void Build() {
        bool online = ValidatedDateProvider::HasDate();
        Ref<Manager> manager = Manager::Instance();
        Ref<LimitedEventData> event = online ? manager->ActiveEvent() : manager->GetOfflineActiveEvent();
        Mode mode = !event ? Mode::Preview : online ? Mode::Live : Mode::ReadOnly;
        if (!event) event = manager->EventToShow();
        noConnectionOverlay->SetActive(!online);
        luckyWheelObject->SetActive(online && (mode == Mode::Live || !event));
        eventCurrencyPlusButton->SetActive(mode == Mode::Live);
        eventCurrencyDisplay->SetActive(static_cast<bool>(event));
        nothingRuns->SetActive(!event && online);
        if (!event) Write(eventName, LocalizationSystem::GetLocalisedValue("tab.event"));
        if (event == shownEvent && mode == shownMode) return;
        shownEvent = event;
        shownMode = mode;
        for (Ref<Object> content : {eventShopContent, eventMissionsContent}) {
            while (content->ChildCount() > 0) World::DestroyNow(content->Child(0));
        }
        if (event) Fill(event, mode);
    }

    void Fill(Ref<LimitedEventData> event, Mode mode) {
        Write(eventName, eventNames.at(static_cast<size_t>(event->Type())));
        eventCurrencyDisplayIcon->picture = event->CurrencySprite();
        eventCurrencyAmountText->SetColour(event->CurrencyAmountColor());
        int coins = mode == Mode::Preview ? 0 : EventCurrencyManager::Instance()->Value();  // older ones don't count
        Write(eventCurrencyAmountText, FormatWithSeparators(coins));
        for (const Manager::EventShopItem& item : event->ShopItems())
            Instantiate(eventShopItemTemplate, eventShopContent)->Setup(item, mode, event);
        for (const Manager::EventMission* mission : Manager::Instance()->GetCombinedMissions(event)) {
            Instantiate(eventMissionItemTemplate, eventMissionsContent)->Setup(*mission, mode, event->CurrencySprite());
        }
    }

    Ref<Label> eventName;
    std::vector<LocalizedString> eventNames;  // by type
    Ref<Object> eventMissionsContent, eventShopContent;
    Ref<EventShopItemUI> eventShopItemTemplate;
    Ref<EventMissionItemUI> eventMissionItemTemplate;
    Ref<Object> eventCurrencyDisplay;
    Ref<Label> eventCurrencyAmountText;
    Ref<Image> eventCurrencyDisplayIcon;
    Ref<Object> noConnectionOverlay, luckyWheelObject, eventCurrencyPlusButton, nothingRuns;
    EDITOR_FIELDS(EventMenuManager, Component, eventName, eventNames, eventMissionsContent, eventShopContent,
                  eventShopItemTemplate, eventMissionItemTemplate, eventCurrencyDisplay, eventCurrencyAmountText,
                  eventCurrencyDisplayIcon, noConnectionOverlay, luckyWheelObject, eventCurrencyPlusButton, nothingRuns)
    OPERATIONS(Reconnect)
    Ref<LimitedEventData> shownEvent;
    Mode shownMode = Mode::Preview;
};
COMPONENT(EventMenuManager);

class NotEnoughEventCurrencyPopup : public UIPopup {
protected:
    void OnCreated() override {
        UIPopup::OnCreated();
        Sounds()->PlayAudioClip(SoundsUI::Sound::Error);
    }
    EDITOR_FIELDS(NotEnoughEventCurrencyPopup, UIPopup)
};
COMPONENT(NotEnoughEventCurrencyPopup);

}  // namespace Zandrel
