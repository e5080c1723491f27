#pragma once

namespace Zandrel {

/// Starts the game as always and says how many real seconds after the process began its first picture and that of the
/// first scene were on the screen. Then it ends.
void TimeLaunch();

/// A scene to be timed beside the same one in other programs: boxes that fall, turn and push each other, with shadows,
/// bursts of particles and ten numbers that change in every frame.
///
/// It writes "first" to stderr after its first frame, and after 660 "median A p99 B physics C" in milliseconds a frame.
void StartStorm(int boxes);

}  // namespace Zandrel
