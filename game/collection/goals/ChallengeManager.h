#pragma once

#include "game/collection/WeaponData.h"
#include "game/foundation/Scenes.h"

namespace Zandrel {

struct ChallengeEntry {
    LocalizedString challengeName, challengeDescription;
    Scenes scene{};
    int goldReward = 0, tokenReward = 0;  ///< gold before it grows with the day's weapon
    RECORD_FIELDS(ChallengeEntry, challengeName, challengeDescription, scene, goldReward, tokenReward)
};

/// One dare for every trusted day, with a weapon that is the same for all players. Without a date there is none.
class ChallengeManager : public SingletonDDOL<ChallengeManager> {
public:
    static inline StaticEvent<> OnChallengeWon, NewChallengeAssigned;

    bool HasChallenge() const { return activeChallenge != nullptr; }
    const ChallengeEntry* ActiveChallenge() const { return activeChallenge; }
    int ChallengeDay() const { return challengeDay; }  ///< -1 before the first look at the date, 0 without one
    bool IsChallengeCompleted() const { return isChallengeCompleted; }
    const std::vector<ChallengeEntry>& Challenges() const { return challenges; }
    const ChallengeEntry* EntryOf(Scenes scene) const;
    const ChallengeEntry* EntryOfDay(int day) const;
    /// Days since the first of July 2025 by the trusted date.
    static int GetChallengeDay();

    Ref<WeaponCustomization> GetChallengeWeapon() const;
    int ApplyGoldMultiplier(int gold) const;

    // --- during a round it stays the same
    void Freeze() { inRound = true; }
    void OnGameEnd();

    // --- after a round
    float GetBestChallengeCompletionPct() const;
    void SetChallengeEnded(float pct);
    void SetChallengeWon();
    void PayReward(const ChallengeEntry& entry);
    /// The first win of a day pays.
    bool CanGainReward() const { return !isChallengeCompleted || !allowChallengeCompletion; }

    /// The same number for everybody on this day.
    static int GetWeaponSelectionNumber(int day);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void InitializeChallenge();
    bool IsChallengeChangeAllowed() const;
    bool AssignValuesOf(int day);
    void OnLevelsInitialized();

    std::vector<ChallengeEntry> challenges;
    std::vector<Ref<WeaponData>> blockedChallengeWeapons;
    std::vector<Scenes> challengeFixedScenes{Scenes::SandboxScene, Scenes::ClassicGameMode, Scenes::HardcoreGameMode};
    bool allowChallengeCompletion = true;
    EDITOR_FIELDS(ChallengeManager, SingletonDDOL<ChallengeManager>, challenges, blockedChallengeWeapons,
                  challengeFixedScenes, allowChallengeCompletion)

    const ChallengeEntry* activeChallenge = nullptr;
    int challengeDay = -1, weaponSelectionNumber = -1, goldRewardMultWeaponLevel = -1;
    bool isChallengeCompleted = false, isInitialized = false, inRound = false;
};

}  // namespace Zandrel
