#include "game/menu/shop/FreePath.h"

#include "game/collection/Database.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/Timer.h"
#include "game/foundation/online/Period.h"
#include "game/foundation/online/TimerDynamicValidatedDateTime.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/rewards/Rewards.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

ASSET(FreePathData);
COMPONENT(FreePathManager);
COMPONENT(Lock);
COMPONENT(FreeShopItem);

using Keys = DataManagerKeys;

// --- periods

void FreePathManager::OnCreated() {
    Singleton::OnCreated();
    if (!IsInstance()) return;
    timer = object->Find<TimerDynamicValidatedDateTime>();
    timer->onTimerUpdated.Add(this, &FreePathManager::ShowTime);
    timer->onTimerExpired.Add(this, &FreePathManager::OnTimerExpired);
    ValidatedDateProvider::onValidated.Add(this, &FreePathManager::OnDateTimeValidated);
    MenuScreenTabManager::onTabOpened.Add(this, &FreePathManager::ReplaceOldRow);
    OnDateTimeValidated();
}

void FreePathManager::OnDateTimeValidated() {
    timeLabel->object->Parent()->SetActive(ValidatedDateProvider::HasDate());
    if (!ValidatedDateProvider::HasDate() || rowIsOver) return;
    bool wasCountingDown = std::exchange(countsDown, true);
    LoadEndDate();
    DateTime now = *ValidatedDateProvider::Date();
    if (SecondsUntilDue(endDate.SecondsSince(now), Period()) <= 0) {
        if (wasCountingDown) return OnTimerExpired();
        ResetRewards();
        if (isInitialized) BuildRow();  // the row of a period that is over would pay into the new one
    }
    timer->StartTimer(endDate.SecondsSince(now), true);
    ShowTime(endDate.SecondsSince(now));
}

/// A row that has ended never changes under a finger: in an open shop the new one comes when the player has left.
void FreePathManager::ReplaceOldRow(Tab open) {
    if (open == Tab::Shop || !rowIsOver) return;
    BuildRow();
    OnDateTimeValidated();
}

void FreePathManager::LoadEndDate() {
    DateTime start = DataManager::LoadDateTime(Keys::FREE_PATH_LAST_START_DATE, *ValidatedDateProvider::Date());
    endDate = start.AddSeconds(Period());
}

void FreePathManager::ResetRewards() {
    DataManager::Save(*ValidatedDateProvider::Date(), Keys::FREE_PATH_LAST_START_DATE);
    DataManager::Save(0, Keys::FREE_PATH_PROGRESS_INDEX);
    if (!possibleFreePaths.empty())
        DataManager::Save(Random::Int(0, static_cast<int>(possibleFreePaths.size()) - 1), Keys::FREE_PATH_INDEX);
    if (Ref<WeaponData> best = PlayerLevelManager::Instance()->GetLastContinuouslyUnlockedDefaultWeapon()) {
        DataManager::Save(best->RequiredPlayerLevel(), Keys::FREE_PATH_LAST_CONTINUOUSLY_UNLOCKED_DEFAULT_WEAPON);
    }
    if (DataManager::LoadBool(Keys::FIRST_FREE_PATH_COMPLETED)) DataManager::Save(false, Keys::FIRST_FREE_PATH_ACTIVE);
    LoadEndDate();
}

void FreePathManager::ShowTime(double left) {
    Write(timeLabel, timerLabelPrefix.Value() + " <color=red>" + FormatTimeLeft(left) + "</color>");
}

void FreePathManager::OnTimerExpired() {
    ResetRewards();
    rowIsOver = true;
    timer->ResetTimer();
    Write(timeLabel, "<color=red>" + restartInfoL.Value() + "</color>");
    ReplaceOldRow(MenuScreenTabManager::Instance()->ActiveTab());
}

// --- the row

Ref<FreePathData> FreePathManager::GetActiveFreePath() const {
    bool first = !DataManager::LoadBool(Keys::FIRST_FREE_PATH_COMPLETED) ||
                 DataManager::LoadBool(Keys::FIRST_FREE_PATH_ACTIVE, true);
    if (first || possibleFreePaths.empty()) return fixedFirstFreePath;
    int last = static_cast<int>(possibleFreePaths.size()) - 1;
    return possibleFreePaths[static_cast<size_t>(std::clamp(DataManager::LoadInt(Keys::FREE_PATH_INDEX), 0, last))];
}

void FreePathManager::OnStarted() { BuildRow(); }

void FreePathManager::BuildRow() {
    while (itemsParent->ChildCount() > 0) {
        Ref<Object> old = itemsParent->Child(0);
        old->SetParent({});
        Destroy(old);
    }
    instantiatedFreeShopItems.clear();
    rowIsOver = false;
    progressIndex = DataManager::LoadInt(Keys::FREE_PATH_PROGRESS_INDEX);
    Ref<WeaponData> weapon = defaultWeaponPathOrderData->TryGetWeaponByLevel(
        DataManager::LoadInt(Keys::FREE_PATH_LAST_CONTINUOUSLY_UNLOCKED_DEFAULT_WEAPON, 1));
    if (!weapon) weapon = Database::DefaultWeapon();
    float factor = weapon->GetWeaponLevelable()->GetLevelData(1).stats.CurrencyMultiplier();
    const std::vector<FreePathData::RewardItemData>& items = GetActiveFreePath()->RewardItems();
    for (size_t i = 0; i < items.size(); i++) {
        if (i > 0 && arrow) Instantiate(arrow, itemsParent);
        Ref<FreeShopItem> card = Instantiate(items[i].item, itemsParent);
        card->Initialize(this, items[i], factor);
        int index = static_cast<int>(i);
        index < progressIndex ? card->SetClaimed() : index == progressIndex ? card->Unlock(false) : card->LockItem();
        instantiatedFreeShopItems.push_back(card);
    }
    isInitialized = true;
}

bool FreePathManager::HasFirstFreeReward() const {
    return isInitialized && ValidatedDateProvider::HasDate() && progressIndex == 0;
}

void FreePathManager::RewardClaimed() {
    progressIndex++;
    if (!rowIsOver) DataManager::Save(progressIndex, Keys::FREE_PATH_PROGRESS_INDEX);
    if (progressIndex == static_cast<int>(instantiatedFreeShopItems.size())) Completed(*GetActiveFreePath());
}

void FreePathManager::Completed(const FreePathData& row) {
    Analytics::LogCustomEvent("free_path_completed", {{"path_name", row.Name()}});
    DataManager::Save(true, Keys::FIRST_FREE_PATH_COMPLETED);
}

bool FreePathManager::ClaimWithoutRow(const FreePathData& row, int index) {
    int stored = DataManager::LoadInt(Keys::FREE_PATH_PROGRESS_INDEX);
    if (stored == index) {
        DataManager::Save(index + 1, Keys::FREE_PATH_PROGRESS_INDEX);
        if (index + 1 == static_cast<int>(row.RewardItems().size())) Completed(row);
    }
    if (Instance()) Instance()->BuildRow();
    return stored <= index;
}

void FreePathManager::UnlockNextReward() {
    if (progressIndex < static_cast<int>(instantiatedFreeShopItems.size()))
        instantiatedFreeShopItems[static_cast<size_t>(progressIndex)]->Unlock(true);
}

// --- a lock

void Lock::OnCreated() { object->Find<Animator>()->SetEnabled(false); }
void Lock::PlayUnlockAnimation() {
    Ref<Animator> animator = object->Find<Animator>();
    animator->SetEnabled(true);
    animator->Play("start");
}
void Lock::OnUnlockCompleted() {
    object->SetActive(false);
    onUnlockCompleted.Raise();
}

// --- a treat

void FreePathData::Reward::SetFinalRewardAmount(float rewardFactor) {
    bool grows = rewardType == RewardType::Gold || rewardType == RewardType::XP;
    RewardAmount =
        grows ? Assistant::NiceRounding(static_cast<float>(baseRewardAmount) * rewardFactor) : baseRewardAmount;
}

void FreeShopItem::Initialize(Ref<FreePathManager> manager, const FreePathData::RewardItemData& data,
                              float rewardFactor) {
    freePathManager = manager;
    hasAd = data.hasAd;
    rewards = data.rewards;
    for (const RewardLayoutData& layout : rewardLayoutData) layout.icon->SetActive(false);
    for (FreePathData::Reward& reward : rewards) {
        reward.SetFinalRewardAmount(rewardFactor);
        for (const RewardLayoutData& layout : rewardLayoutData) {
            if (layout.rewardType != reward.rewardType) continue;
            layout.icon->SetActive(true);
            Write(layout.amountLabel, "+" + ExtensionMethods::FormatWithSeparators(reward.RewardAmount));
        }
    }
}

namespace {
constexpr float kFaded = 0.5f;
}

void FreeShopItem::ShowOpen(bool open) {
    highlight->SetActive(open);
    energySpread->SetActive(open);
    glow->SetActive(open);
    shineEffect->SetEnabled(open);
}

void FreeShopItem::LockItem() {
    state = State::Locked;
    lockIcon->object->SetActive(true);
    button->DisableButton();
    ShowOpen(false);
    ChangeSlotAlpha(kFaded);
}

void FreeShopItem::Unlock(bool withAnimation) {
    state = State::Unlocked;
    if (withAnimation) {
        lockIcon->onLockOpen.Add(this, &FreeShopItem::OnLockOpen);
        lockIcon->onUnlockCompleted.Add(this, &FreeShopItem::OnUnlockCompleted);
        return lockIcon->PlayUnlockAnimation();
    }
    lockIcon->object->SetActive(false);
    button->EnableButton();
    ShowOpen(true);
    ChangeSlotAlpha(1);
}

void FreeShopItem::OnLockOpen() {
    constexpr float kBrightening = 0.5f, kPunch = 0.2f, kSeconds = 0.4f;
    for (const Sounds_& each : unlockSounds) Zandrel::Sounds()->PlayAudioClip(each.audioClip, each.volume);
    button->EnableButton();
    ChangeValue(this, kFaded, 1.0f, kBrightening, [this](float alpha) { ChangeSlotAlpha(alpha); });
    PunchScale(object, {kPunch, kPunch}, kSeconds);
}

void FreeShopItem::SetClaimed() {
    state = State::Claimed;
    lockIcon->object->SetActive(false);
    claimedLabel->SetActive(true);
    button->object->SetActive(false);
    ShowOpen(false);
    ChangeSlotAlpha(kFaded);
}

namespace {
/// Gold and experience come in place of anything else in the same treat.
PopupQueueItem Pay(const std::vector<FreePathData::Reward>& rewards) {
    auto isCounted = [](const FreePathData::Reward& each) { return each.rewardType <= RewardType::XP; };
    bool onlyCounted = std::any_of(rewards.begin(), rewards.end(), isCounted);
    std::vector<Rewards::Paid> paid;
    for (const FreePathData::Reward& each : rewards) {
        if (!onlyCounted || isCounted(each)) paid.push_back(Rewards::Pay(each.rewardType, each.RewardAmount));
    }
    return Rewards::InTurn(paid, true);
}
}  // namespace

void FreeShopItem::ButtonClicked() {
    if (state != State::Unlocked) return;
    auto claim = [row = freePathManager->GetActiveFreePath(), index = freePathManager->ProgressIndex(),
                  rewards = rewards, self = Ref(this)] {
        if (!(self ? self->Claim() : FreePathManager::ClaimWithoutRow(*row, index))) return;
        PopupQueueItem popup = Pay(rewards);
        self ? void(self->Complete(popup)) : void(MenuPopupQueue::ShowHere(popup));
    };
    hasAd ? AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::FreePath, claim) : claim();
}

bool FreeShopItem::Claim() {
    if (std::exchange(claimed, true)) return false;
    freePathManager->RewardClaimed();
    return true;
}

/// The next one opens when the player has seen this one.
Routine FreeShopItem::Complete(PopupQueueItem reward) {
    if (Ref<UIPopup> popup = MenuPopupQueue::ShowHere(reward)) co_await DisplayManager::Instance()->UntilGone(popup);
    SetClaimed();
    freePathManager->UnlockNextReward();
}

}  // namespace Zandrel
