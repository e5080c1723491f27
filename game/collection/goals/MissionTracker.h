#pragma once

#include "game/collection/MissionInfoData.h"

namespace Zandrel {

/// What the player has already, for missions about that: owned weapons, reached levels, earned medals.
std::optional<int> PresentState(const MissionInfoData& mission);

/// Turns what the game counts into the amounts of missions. Those who give missions keep the amounts in their own
/// records and decide when one is complete; T is how they know a mission.
template <class T>
class MissionTracker {
public:
    struct Owner {
        std::function<Ref<MissionInfoData>(const T&)> getMissionInfo;
        std::function<int(const std::string& missionId)> getCurrentAmount;
        std::function<void(const std::string& missionId, int amount)> setCurrentAmount;  ///< may clamp it
        std::function<bool(const T&, int amount)> isCompleted;
        /// Also for a mission that is complete from the start, at every new tracker: don't pay twice.
        std::function<void(const T&)> onMissionCompleted;
    };
    explicit MissionTracker(Owner owner) : owner(std::move(owner)) {}

    /// Once; what the player has already counts at once.
    void AddMission(const T& mission) {
        if (std::any_of(tracked.begin(), tracked.end(), [&](const auto& each) { return each->mission == mission; }))
            return;
        tracked.push_back(std::make_unique<Tracked>(owner, mission));
        AssignInitialValueIfPossible(*tracked.back());
    }

private:
    struct Tracked : Referable {
        Tracked(const Owner& owner, const T& mission)
            : owner(owner), mission(mission), info(owner.getMissionInfo(mission)) {
            info->CorrespondingEvent()->RegisterListener(this, &Tracked::HandleCondition);
        }
        ~Tracked() override { info->CorrespondingEvent()->UnregisterListener(this, &Tracked::HandleCondition); }

        /// Reports only the change to complete. Nothing of this may be used after the report: it often ends the
        /// tracker.
        void HandleCondition(int count) {
            const std::string& id = info->Id();
            int stored = owner.getCurrentAmount(id);
            bool wasCompleted = owner.isCompleted(mission, stored);
            if (info->Type() == MissionType::CompleteInUnderSeconds) {
                owner.setCurrentAmount(id, count);  // less is better, and only the owner knows
            } else if (info->EventReaction() == MissionEventReaction::IncreaseByAmount) {
                owner.setCurrentAmount(id, stored + count);
            } else if (count > stored) {
                owner.setCurrentAmount(id, count);
            }
            if (!wasCompleted) ReportIfCompleted();
        }
        void ReportIfCompleted() {
            if (!owner.isCompleted(mission, owner.getCurrentAmount(info->Id())) || !owner.onMissionCompleted) return;
            auto report = owner.onMissionCompleted;
            report(T(mission));
        }

        Owner owner;
        T mission;
        Ref<MissionInfoData> info;
    };
    void AssignInitialValueIfPossible(Tracked& added) {
        std::optional<int> present = PresentState(*added.info);
        if (!present) return;
        owner.setCurrentAmount(added.info->Id(), *present);
        added.ReportIfCompleted();
    }

    Owner owner;
    std::vector<std::unique_ptr<Tracked>> tracked;
};

}  // namespace Zandrel
