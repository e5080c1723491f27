#pragma once

#include "game/collection/goals/MissionTracker.h"
#include "game/foundation/IPreloadable.h"
#include "game/foundation/Scenes.h"

namespace Zandrel {

enum class MedalType { Bronze, Silver, Gold, Insane };
ENUM_NAMES(MedalType, Bronze, Silver, Gold, Insane)

struct ChallengeMedal {
    MedalType medalType{};
    Ref<MissionInfoData> missionInfo;
    int targetAmount = 0;
    RECORD_FIELDS(ChallengeMedal, medalType, missionInfo, targetAmount)
};
struct ChallengeMedalsData {
    Scenes challengeScene{};
    std::vector<ChallengeMedal> medals;
    RECORD_FIELDS(ChallengeMedalsData, challengeScene, medals)
};

/// Every dare has four medals, each earned by a mission of its own. Earned ones stay; the others start anew when the
/// dare comes round again.
class ChallengeMedalsManager : public SingletonDDOL<ChallengeMedalsManager>, public IPreloadable {
public:
    static inline StaticEvent<> onInitialized;
    static inline StaticEvent<Scenes, MedalType> onMedalCompleted;

    const ChallengeMedalsData* GetChallengeMedals(Scenes scene) const;
    bool IsMedalCompleted(Scenes scene, MedalType medal) const;
    int GetMedalProgress(Scenes scene, MedalType medal) const;
    int GetTotalEarnedMedalsCount() const;
    int GetTotalEarnedMedalsCountByType(MedalType medal) const;

    Routine InvokeLoadable() override { return Load(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.ChallengeMedalsManager"; }

protected:
    void OnCreated() override;

private:
    struct MedalProgress {
        int CurrentAmount = 0;
        bool IsCompleted = false, IsEarned = false;
        RECORD_FIELDS(MedalProgress, CurrentAmount, IsCompleted, IsEarned)
    };
    struct ChallengeMedalStateModel {
        std::map<std::string, MedalProgress> MedalProgresses;  // by the medal's name
        int LastChallengeDay = -1;
        RECORD_FIELDS(ChallengeMedalStateModel, MedalProgresses, LastChallengeDay)
    };
    struct ChallengeMedalsModel {
        std::map<std::string, ChallengeMedalStateModel> MedalStates;  // by the dare
        RECORD_FIELDS(ChallengeMedalsModel, MedalStates)
    };
    struct ChallengeMedalWrapper {
        Scenes ChallengeScene;
        const ChallengeMedal* Medal;
        bool operator==(const ChallengeMedalWrapper&) const = default;
    };

    Routine Load();
    Routine JudgeStreaks();
    void SaveMedals();
    void OnNewChallenge();
    void RecreateMissionTracker();
    MedalProgress& ProgressOf(Scenes scene, MedalType medal);
    const MedalProgress* Find(Scenes scene, MedalType medal) const;
    const ChallengeMedalsData* GetActiveChallengeMedals() const;
    /// Of the dare of the day.
    const ChallengeMedal* MedalOf(const std::string& missionId) const;
    static void Check(const ChallengeMedal& medal, MedalProgress& progress);
    void SetMedalCurrentAmount(const std::string& missionId, int amount);
    static bool IsMet(const ChallengeMedal& medal, int amount);
    void Earn(Scenes scene, MedalType medal);

    std::vector<ChallengeMedalsData> allChallengeMedals;
    EDITOR_FIELDS(ChallengeMedalsManager, SingletonDDOL<ChallengeMedalsManager>, allChallengeMedals)
    ChallengeMedalsModel medalsModel;
    std::unique_ptr<MissionTracker<ChallengeMedalWrapper>> missionTracker;
    bool taskFinished = false;
};

}  // namespace Zandrel
