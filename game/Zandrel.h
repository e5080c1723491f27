#pragma once

#include "engine/engine.h"
#include "morvique/BaseGameEvent.h"
#include "morvique/LocalizationSystem.h"
#include "morvique/Singleton.h"

/// The game. Its classes use the host's and the maker's shared names as their own.
namespace Zandrel {
using namespace engine;
using namespace Morvique;
}  // namespace Zandrel
