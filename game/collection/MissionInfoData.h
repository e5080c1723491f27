#pragma once

#include "game/collection/RewardType.h"
#include "game/collection/Unlockable.h"

namespace Zandrel {

class WeaponData;

enum class MissionEventReaction { IncreaseByAmount, SetEqualToAmount };
ENUM_NAMES(MissionEventReaction, IncreaseByAmount, SetEqualToAmount)

enum class MissionType {
    DestroyBoxes,
    CollectGold,
    CollectPowerups,
    Survive,
    LoseNoLife,
    LoseNoAmmo,
    WatchAd,
    ReachScore,
    ConsumeBoosters,
    ReachWeaponLevel,
    ReachWeaponMaxLevel,
    UnlockTotalWeapons,
    UnlockTotalSkins,
    ReachSpecificWeaponLevel,
    ReachSpecificWeaponMaxLevel,
    WatchEventAd,
    ReachScoreInClassicMode,
    ReachScoreInHardcoreMode,
    CompleteWithoutRespawning,
    CompleteInUnderSeconds,
    CompleteNumberOfTimes,
    CompleteChallengeWithoutRespawn,
    CompleteChallengeWithoutLosingLife,
    DestroyBoxesWithoutMissingOnce,
    CollectChallengeMedals,
    UnlockTotalWeaponAbilities,
    WeaponPathClaimCrown,
    SpecialPathClaimCrown,
    ReachCombo,
    ReachSpecificWeaponAbilityLevel,
    ReachAbilityMaxLevel
};
ENUM_NAMES(MissionType, DestroyBoxes, CollectGold, CollectPowerups, Survive, LoseNoLife, LoseNoAmmo, WatchAd,
           ReachScore, ConsumeBoosters, ReachWeaponLevel, ReachWeaponMaxLevel, UnlockTotalWeapons, UnlockTotalSkins,
           ReachSpecificWeaponLevel, ReachSpecificWeaponMaxLevel, WatchEventAd, ReachScoreInClassicMode,
           ReachScoreInHardcoreMode, CompleteWithoutRespawning, CompleteInUnderSeconds, CompleteNumberOfTimes,
           CompleteChallengeWithoutRespawn, CompleteChallengeWithoutLosingLife, DestroyBoxesWithoutMissingOnce,
           CollectChallengeMedals, UnlockTotalWeaponAbilities, WeaponPathClaimCrown, SpecialPathClaimCrown, ReachCombo,
           ReachSpecificWeaponAbilityLevel, ReachAbilityMaxLevel)

/// Something to do. How often, and what for, is up to those who give it.
class MissionInfoData : public Identifiable {
public:
    MissionEventReaction EventReaction() const { return eventReaction; }
    MissionType Type() const { return missionType; }
    Ref<IntEvent> CorrespondingEvent() const { return correspondingEvent; }
    /// The missions of a day are only drawn once this is unlocked.
    Ref<Unlockable> AttachedUnlockable() const { return attachedUnlockable; }
    LocalizedString MissionDescription() const { return missionDescription; }
    /// "Smash 20 boxes"
    std::string Text(int amount) const;
    Ref<Picture> Icon() const;
    /// What it is about: a weapon, or the name or number of something else.
    Ref<WeaponData> Weapon() const;
    std::string Subject() const { return placeholder1Value ? placeholder1Value.Value() : ""; }

private:
    MissionEventReaction eventReaction{};
    MissionType missionType{};
    Ref<IntEvent> correspondingEvent;
    Ref<Unlockable> attachedUnlockable;
    LocalizedString missionDescription, placeholder1Value;
    Ref<WeaponData> attachedWeaponData;
    EDITOR_FIELDS(MissionInfoData, Identifiable, eventReaction, missionType, correspondingEvent, attachedUnlockable,
                  missionDescription, placeholder1Value, attachedWeaponData)
};

/// One step of a mission that goes on after it.
struct MissionTier {
    Ref<MissionInfoData> missionInfo;
    int targetAmount = 0;
    RewardType rewardType = RewardType::EventCurrency;
    int currencyRewardAmount = 0;
    RECORD_FIELDS(MissionTier, missionInfo, targetAmount, rewardType, currencyRewardAmount)
};

}  // namespace Zandrel
