#pragma once

namespace engine {

/// All the clocks of the program. They have one source, which a run without hands drives itself.
namespace Clock {
// Game time stands still at time scale 0 and while the program is paused.
float Delta();            ///< seconds of this frame
double Now();             ///< game seconds since the start
double SinceSceneLoad();  ///< game seconds since the active scene was loaded
float TimeScale();
void SetTimeScale(float scale);

// Real time doesn't know the time scale.
float RealDelta();  ///< at most 0.1, however long the frame was
double RealNow();

/// Seconds since the program started, never capped, also counted in the background and while the machine sleeps.
double SinceStart();

inline constexpr float kPhysicsStep = 1 / 120.0f;

/// The device's date as seconds since 1970, in UTC; a run without hands can set it.
double DeviceTime();
void SetDeviceTime(double secondsSince1970);

// --- for the frame loop
/// Begins a frame that comes `seconds` after the last one.
void BeginFrame(double seconds);
/// Nothing but the outside world moves on.
void PassInBackground(double seconds);
/// The first frame of a scene counts as 1/60 s, however long loading took.
void BeginScene();
/// From now on only BeginFrame moves the clocks.
void DriveByHand();
bool IsDrivenByHand();
void Reset();
}  // namespace Clock

}  // namespace engine
