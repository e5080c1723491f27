#include "engine/Scrolling.h"
#include "game/collection/NoAdsPass.h"
#include "game/collection/TierData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/Timer.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MoneyFunnelPopup.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "game/menu/inventory/UpgradePanels.h"
#include "game/menu/missions/BadgeButton.h"
#include "game/menu/rewards/Rewards.h"
#include "game/menu/treats/DailyRewardManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

// --- a day

/// Taken with a tap, some days for an advertisement or two.
class DailyRewardItem : public Component {
public:
    /// 0 if it is free.
    int AdsToWatch() const {
        bool isFree = !hasAd || NoAdsPass::RemovedAdsActive || DailyRewardManager::Instance()->PreventAds();
        return isFree ? 0 : std::max(1, adAmount);
    }
    bool IsEarned() const { return DailyRewardManager::AdCounter() >= AdsToWatch(); }
    void UpdateItem() {
        Ref<DailyRewardManager> days = DailyRewardManager::Instance();
        bool claimed = days->IsClaimed(day), claimable = IsClaimable();
        claimedOverlay->SetActive(claimed);
        notAvailableOverlay->SetActive(!claimed && !claimable);
        adBadge->SetActive(!claimed && AdsToWatch() > (claimable ? DailyRewardManager::AdCounter() : 0));
        if (claimed || claimable) background->picture = claimableBackground;
        if (Ref<Animator> animator = background->object->Find<Animator>()) animator->SetBool("claimable", claimable);
        if (claimable && !wasClaimable) Sounds()->PlayAudioClip(days->ClaimableSound(), kClaimableVolume);
        wasClaimable = claimable;
    }
    virtual void ItemClicked() {
        if (!IsClaimable()) return;
        if (IsEarned()) return Reward();
        // Without this card an earned day waits to be claimed.
        AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::DailyReward, [day = day, self = Ref(this)] {
            DailyRewardManager::IncreaseAdCounter(day);
            if (!self || !self->IsClaimable()) return;
            self->IsEarned() ? self->Reward() : void(Sounds()->PlayAudioClip(SoundsUI::Sound::Success));
        });
    }

protected:
    void OnCreated() override { Write(dayLabel, dayL.Value() + " " + std::to_string(day + 1)); }
    virtual void Reward() = 0;
    void Claimed(Ref<UIPopup> popup) { DailyRewardManager::Instance()->RewardClaimed(day, popup); }
    bool IsClaimable() const { return DailyRewardManager::Instance()->IsClaimable(day); }

    Ref<Image> background;
    Ref<Picture> claimableBackground;

private:
    static constexpr float kClaimableVolume = 0.5f;
    Ref<Label> dayLabel;
    Ref<Object> claimedOverlay, notAvailableOverlay, adBadge;
    int day = 0;
    bool hasAd = false;
    int adAmount = 0;
    LocalizedString dayL;
    EDITOR_FIELDS(DailyRewardItem, Component, dayLabel, claimedOverlay, notAvailableOverlay, adBadge, background,
                  claimableBackground, day, hasAd, adAmount, dayL)
    OPERATIONS(ItemClicked)
    bool wasClaimable = false;
};
COMPONENT(DailyRewardItem);

class DailyRewardCurrencyItem : public DailyRewardItem {
protected:
    void OnCreated() override {
        DailyRewardItem::OnCreated();
        picture->picture = Rewards::IconOf(rewards.size() > 1 ? RewardType::AllBoosters : rewards.at(0).rewardType);
        KeepUpToDate(this, &DailyRewardCurrencyItem::ShowAmounts);
    }
    void Reward() override {
        std::vector<Rewards::Paid> paid;
        for (const RewardData& each : rewards)
            paid.push_back(Rewards::Pay(each.rewardType, Rewards::Scaled(each.rewardType, each.amount)));
        Claimed(Rewards::Show(paid));
    }

private:
    struct RewardData {
        RewardType rewardType{};
        int amount = 0;
        RECORD_FIELDS(RewardData, rewardType, amount)
    };
    /// Says what is what where a day brings more than one thing.
    struct Figure {
        Ref<Image> icon;
        Ref<Label> amount;
        RECORD_FIELDS(Figure, icon, amount)
    };
    void ShowAmounts() {
        bool isOne = rewards.size() == 1;
        amountLabel->object->SetActive(isOne);
        severalAmounts->SetActive(!isOne);
        if (isOne) return Write(amountLabel, AmountOf(rewards.at(0)));
        for (size_t i = 0; i < std::min(rewards.size(), figures.size()); i++) {
            figures[i].icon->picture = Rewards::IconOf(rewards[i].rewardType);
            Write(figures[i].amount, AmountOf(rewards[i]));
        }
    }
    static std::string AmountOf(const RewardData& reward) {
        bool isThing = reward.rewardType != RewardType::Gold && reward.rewardType != RewardType::XP;
        return (isThing ? "+" : "") +
               ExtensionMethods::FormatWithSeparators(Rewards::Scaled(reward.rewardType, reward.amount));
    }
    std::vector<RewardData> rewards;
    Ref<Image> picture;
    Ref<Label> amountLabel;
    Ref<Object> severalAmounts;
    std::vector<Figure> figures;
    EDITOR_FIELDS(DailyRewardCurrencyItem, DailyRewardItem, rewards, picture, amountLabel, severalAmounts, figures)
};
COMPONENT(DailyRewardCurrencyItem);

class DailyRewardWeaponItem : public DailyRewardItem {
public:
    void ItemClicked() override {
        if (!IsClaimable()) return WeaponUpgradePopup::Open(weapon->GetWeaponData());
        DailyRewardItem::ItemClicked();
    }

protected:
    void OnCreated() override {
        DailyRewardItem::OnCreated();
        background->picture = claimableBackground = weapon->GetWeaponData()->Tier()->PreviewImageContainer();
        icon->picture = weapon->PreviewImage();
        Write(nameLabel, weapon->UnlockableName());
    }
    void Reward() override {
        weapon->SaveAsUnlocked();
        Claimed(ShowcasePopup::Open(weapon));
    }

private:
    Ref<Image> icon;
    Ref<Label> nameLabel;
    Ref<WeaponCustomization> weapon;
    EDITOR_FIELDS(DailyRewardWeaponItem, DailyRewardItem, icon, nameLabel, weapon)
};
COMPONENT(DailyRewardWeaponItem);

// --- all of them

class DailyRewardPopup : public MoneyFunnelPopup {
public:
    bool ShowGoldDisplay() const override { return true; }
    bool CanBeShown() const override {
        return DailyRewardManager::Instance() && DailyRewardManager::Instance()->HasClaimableReward();
    }
    void ClaimReward() { Today()->ItemClicked(); }
    void Reset() { DailyRewardManager::Instance()->Reset(); }
    void Reconnect() { DailyRewardManager::Instance()->Reconnect(); }

protected:
    void OnStarted() override {
        KeepUpToDate(this, &DailyRewardPopup::UpdatePopup);
        if (DailyRewardManager::Instance()->HasClaimableReward()) DailyRewardManager::WasPopupOpened = true;
    }

private:
    Ref<DailyRewardItem> Today() const {
        return items.at(std::min(static_cast<size_t>(DailyRewardManager::Instance()->NextDay()), items.size() - 1));
    }
    void UpdatePopup() {
        Ref<DailyRewardManager> days = DailyRewardManager::Instance();
        bool online = ValidatedDateProvider::HasDate(), finished = days->AllRewardsCollected(),
             open = days->HasClaimableReward(), waits = online && !finished && !open;
        int ads = open && !Today()->IsEarned() ? Today()->AdsToWatch() : 0;
        allRewardsCollected->SetActive(finished);
        noConnectionOverlay->SetActive(!online && !finished);
        claimButton->SetActive(open && ads == 0);
        claimButtonAd->SetActive(ads == 1);
        claimButtonMultiAds->SetActive(ads > 1);
        if (noAdsBundleButton) noAdsBundleButton->SetActive(ads > 0);
        unavailableButton->SetActive(waits);
        Write(adsAmountLabel, std::to_string(days->AdCounter()) + "/" + std::to_string(ads));
        if (waits) Write(nextRewardTimerLabel, FormatTimeLeft(days->SecondsUntilNextReward()));
        if (!online) return;
        for (Ref<DailyRewardItem> item : items) item->UpdateItem();
    }

    Ref<Object> noAdsBundleButton, claimButton, claimButtonAd, claimButtonMultiAds;
    Ref<Label> adsAmountLabel;
    Ref<Object> unavailableButton, noConnectionOverlay, allRewardsCollected;
    Ref<Label> nextRewardTimerLabel;
    std::vector<Ref<DailyRewardItem>> items;
    EDITOR_FIELDS(DailyRewardPopup, MoneyFunnelPopup, noAdsBundleButton, claimButton, claimButtonAd,
                  claimButtonMultiAds, adsAmountLabel, unavailableButton, noConnectionOverlay, allRewardsCollected,
                  nextRewardTimerLabel, items)
    OPERATIONS(ClaimReward, Reset, Reconnect)
};
COMPONENT(DailyRewardPopup);

/// Opens on the first page until a day of the second one has been taken.
class DailyRewardsScrollView : public Component {
protected:
    void OnStarted() override {
        pageSnapList->onCentred.Add(For(this, [this](int, int) { ShowArrows(); }));
        if (DailyRewardManager::Instance()->IsClaimed(rewardsPerPage)) {
            pageSnapList->JumpTo(1);
            object->Find<Animator>()->SetEnabled(false);  // it shows that there is a second page
        }
        ShowArrows();
    }

private:
    void ShowArrows() {
        prevIndicator->SetActive(pageSnapList->Index() > 0);
        nextIndicator->SetActive(pageSnapList->Index() < pageSnapList->Count() - 1);
    }
    int rewardsPerPage = 7;
    Ref<SnapList> pageSnapList;
    Ref<Object> nextIndicator, prevIndicator;
    EDITOR_FIELDS(DailyRewardsScrollView, Component, rewardsPerPage, pageSnapList, nextIndicator, prevIndicator)
};
COMPONENT(DailyRewardsScrollView);

class DailyRewardButton : public BadgeButton {
    int GetNotificationAmount() const override { return DailyRewardManager::Instance()->HasClaimableReward() ? 1 : 0; }
    EDITOR_FIELDS(DailyRewardButton, BadgeButton)
};
COMPONENT(DailyRewardButton);

}  // namespace Zandrel
