#pragma once

namespace Zandrel {

/// A scene to be timed beside the same one in other programs: boxes that fall, turn and push each other, with shadows,
/// bursts of particles and ten numbers that change in every frame.
///
/// It writes "first" to stderr after its first frame, and after 660 "median A p99 B physics C" in milliseconds a frame.
void StartStorm(int boxes);

}  // namespace Zandrel
