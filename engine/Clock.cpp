#include "engine/Clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace engine::Clock {
namespace {
constexpr double kLongestFrame = 0.1;
constexpr double kFirstFrame = 1 / 60.0;

struct State {
    double delta = 0, realDelta = 0;
    double now = 0, realNow = 0, sceneStart = 0;
    double sinceStart = 0;
    double deviceOffset = 0;  // what a run set the date to, less the machine's
    float timeScale = 1;
    bool freshScene = false;
} state;
bool byHand = false;

/// Goes on while the machine sleeps.
double Uptime() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}
const double programStart = Uptime();

double MachineDate() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}
}  // namespace

float Delta() { return static_cast<float>(state.delta); }
double Now() { return state.now; }
double SinceSceneLoad() { return state.now - state.sceneStart; }
float TimeScale() { return state.timeScale; }
void SetTimeScale(float scale) { state.timeScale = std::max(0.0f, scale); }
float RealDelta() { return static_cast<float>(state.realDelta); }
double RealNow() { return state.realNow; }

double SinceStart() { return byHand ? state.sinceStart : Uptime() - programStart; }

double DeviceTime() { return (byHand ? state.sinceStart : MachineDate()) + state.deviceOffset; }
void SetDeviceTime(double secondsSince1970) { state.deviceOffset += secondsSince1970 - DeviceTime(); }

void BeginFrame(double seconds) {
    state.sinceStart += seconds;
    state.realDelta = state.freshScene ? kFirstFrame : std::clamp(seconds, 0.0, kLongestFrame);
    state.freshScene = false;
    state.delta = state.realDelta * state.timeScale;
    state.realNow += state.realDelta;
    state.now += state.delta;
}

void PassInBackground(double seconds) { state.sinceStart += seconds; }

void BeginScene() {
    state.sceneStart = state.now;
    state.freshScene = true;
}

void DriveByHand() {
    if (byHand) return;
    double date = DeviceTime();
    byHand = true;
    SetDeviceTime(date);
}

bool IsDrivenByHand() { return byHand; }

void Reset() {
    State fresh;
    fresh.sinceStart = state.sinceStart;
    fresh.deviceOffset = state.deviceOffset;
    state = fresh;
}

}  // namespace engine::Clock
