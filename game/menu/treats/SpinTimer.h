#pragma once

#include <fmt/format.h>

#include "game/Zandrel.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/online/Period.h"

namespace Zandrel {

/// Spins that come back one by one by the trusted date, also while the game is closed.
class StackableSpinTimer {
public:
    struct TimerState {
        int CurrentStacks = 0;
        double LastRechargeTime = 0;  ///< when the next one is there, in seconds since 1970
        RECORD_FIELDS(TimerState, CurrentStacks, LastRechargeTime)
    };
    const std::string& Id() const { return timerId; }
    int CurrentStacks() const { return state.CurrentStacks; }
    int MaxStacks() const { return maxStacks; }
    bool HasStacks() const { return state.CurrentStacks > 0; }

    /// Without a state all spins are there.
    void Load(const TimerState* stored) {
        if (timerId.empty()) CLogger::LogError("StackableSpinTimer: Timer ID is not set!");
        state = stored ? *stored : TimerState{maxStacks, 0};
    }
    const TimerState& State() const { return state; }
    void UpdateTimer(double now) {
        while (state.CurrentStacks < maxStacks && SecondsUntilDue(state.LastRechargeTime - now, Period()) <= 0) {
            state.CurrentStacks++;
            state.LastRechargeTime += Period();
            CLogger::Log(fmt::format("Stack gained! Now at {}/{}", state.CurrentStacks, maxStacks));
        }
    }
    void UseStack(double now) {
        if (state.CurrentStacks-- >= maxStacks) state.LastRechargeTime = now + Period();
    }
    /// 0 if none is missing.
    double SecondsUntilNext(double now) const {
        return state.CurrentStacks >= maxStacks ? 0 : std::max(0.0, state.LastRechargeTime - now);
    }
    double GetSecondsUntilFull(double now) const {
        return state.CurrentStacks >= maxStacks
                   ? 0
                   : SecondsUntilNext(now) + Period() * (maxStacks - state.CurrentStacks - 1);
    }

    RECORD_FIELDS(StackableSpinTimer, timerId, maxStacks, rechargeTimeInHours)

private:
    double Period() const { return std::max(1, rechargeTimeInHours) * 3600.0; }
    std::string timerId;
    int maxStacks = 1, rechargeTimeInHours = 1;
    TimerState state;
};

}  // namespace Zandrel
