#pragma once

#include "engine/Controls.h"
#include "engine/Particles.h"
#include "game/collection/RewardType.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPathOrderData.h"
#include "game/foundation/online/TimerDynamicValidatedDateTime.h"
#include "game/foundation/widgets/ButtonDisabable.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/Tab.h"

namespace Zandrel {

class ButtonDisabable;
class FreeShopItem;

/// A row of free treats: each opens the next, some cost an advertisement.
class FreePathData : public Asset {
public:
    struct Reward {
        RewardType rewardType{};
        int baseRewardAmount = 0;
        RECORD_FIELDS(Reward, rewardType, baseRewardAmount)
        int RewardAmount = 0;  ///< what it pays, once that is set: gold and XP grow by the factor
        void SetFinalRewardAmount(float rewardFactor);
    };
    struct RewardItemData {
        Ref<FreeShopItem> item;
        bool hasAd = false;
        std::vector<Reward> rewards;
        RECORD_FIELDS(RewardItemData, item, hasAd, rewards)
    };
    const std::vector<RewardItemData>& RewardItems() const { return rewardItems; }

private:
    std::vector<RewardItemData> rewardItems;
    EDITOR_FIELDS(FreePathData, Asset, rewardItems)
};

/// Shows the row of the present period, and remembers how far the player has come. The first one is always the same,
/// later ones are drawn.
class FreePathManager : public Singleton<FreePathManager> {
public:
    bool HasFirstFreeReward() const;
    Ref<FreePathData> GetActiveFreePath() const;
    int ProgressIndex() const { return progressIndex; }
    void RewardClaimed();
    /// For an advertisement that pays after its treat has gone from the screen; false if that one was claimed before.
    /// One of a period that has ended is still paid.
    static bool ClaimWithoutRow(const FreePathData& row, int index);
    void UnlockNextReward();

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void OnDateTimeValidated();
    void ReplaceOldRow(Tab open);
    double Period() const { return debugMode ? secondsUntilNewReward : std::max(1, hoursUntilNewReward) * 3600.0; }
    void LoadEndDate();
    void ResetRewards();
    void BuildRow();
    static void Completed(const FreePathData& row);
    void ShowTime(double left);
    void OnTimerExpired();

    Ref<WeaponPathOrderData> defaultWeaponPathOrderData;
    Ref<FreePathData> fixedFirstFreePath;
    std::vector<Ref<FreePathData>> possibleFreePaths;
    Ref<Object> arrow, itemsParent;
    Ref<Label> timeLabel;
    int hoursUntilNewReward = 24;
    bool debugMode = false;
    float secondsUntilNewReward = 0;
    LocalizedString timerLabelPrefix, restartInfoL;
    EDITOR_FIELDS(FreePathManager, Singleton<FreePathManager>, defaultWeaponPathOrderData, fixedFirstFreePath,
                  possibleFreePaths, arrow, itemsParent, timeLabel, hoursUntilNewReward, debugMode,
                  secondsUntilNewReward, timerLabelPrefix, restartInfoL)
    std::vector<Ref<FreeShopItem>> instantiatedFreeShopItems;
    Ref<TimerDynamicValidatedDateTime> timer;
    DateTime endDate;
    int progressIndex = 0;
    bool isInitialized = false, countsDown = false;
    bool rowIsOver = false;  // what is still taken from it isn't counted
};

/// The lock of a treat, which springs open.
class Lock : public Component {
public:
    Event<> onLockOpen, onUnlockCompleted;
    void PlayUnlockAnimation();
    // --- called by its animation
    void OnLockOpen() { onLockOpen.Raise(); }
    void OnUnlockCompleted();

protected:
    void OnCreated() override;

private:
    EDITOR_FIELDS(Lock, Component)
    OPERATIONS(OnLockOpen, OnUnlockCompleted)
};

/// One treat of the row.
class FreeShopItem : public Component {
public:
    enum class State { Unlocked, Locked, Claimed };
    void Initialize(Ref<FreePathManager> manager, const FreePathData::RewardItemData& data, float rewardFactor);
    void LockItem();
    void Unlock(bool withAnimation);
    void SetClaimed();
    void ButtonClicked();

private:
    struct RewardLayoutData {
        RewardType rewardType{};
        Ref<Label> amountLabel;
        Ref<Object> icon;
        RECORD_FIELDS(RewardLayoutData, rewardType, amountLabel, icon)
    };
    struct Sounds_ {
        Ref<Sound> audioClip;
        float volume = 1;
        RECORD_FIELDS(Sounds, audioClip, volume)
    };
    void ShowOpen(bool open);
    void ChangeSlotAlpha(float alpha) { object->SetTint(Colour{}.WithAlpha(alpha)); }
    void OnLockOpen();
    void OnUnlockCompleted() { ShowOpen(true); }
    bool Claim();  ///< false if it was claimed before
    Routine Complete(PopupQueueItem reward);

    Ref<Image> background;
    Ref<Lock> lockIcon;
    Ref<Object> claimedLabel;
    std::vector<RewardLayoutData> rewardLayoutData;
    Ref<ButtonDisabable> button;
    Ref<Image> buttonImage;
    Ref<Label> buttonLabel;
    Ref<Shine> shineEffect;
    Ref<Object> energySpread, glow, highlight;
    std::vector<Sounds_> unlockSounds;
    EDITOR_FIELDS(FreeShopItem, Component, background, lockIcon, claimedLabel, rewardLayoutData, button, buttonImage,
                  buttonLabel, shineEffect, energySpread, glow, highlight, unlockSounds)
    OPERATIONS(ButtonClicked)
    State state = State::Unlocked;
    bool claimed = false, hasAd = false;
    Ref<FreePathManager> freePathManager;
    std::vector<FreePathData::Reward> rewards;
};

}  // namespace Zandrel
