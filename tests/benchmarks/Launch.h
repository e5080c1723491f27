#pragma once

namespace Zandrel {

/// Starts the game as always and says how many real seconds after the process began its first picture and that of the
/// first scene were on the screen. Then it ends.
void TimeLaunch();

}  // namespace Zandrel
