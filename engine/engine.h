#pragma once

// All that the game sees of the host.
#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Content.h"
#include "engine/Event.h"
#include "engine/Fields.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/PerRun.h"
#include "engine/Random.h"
#include "engine/Ref.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "engine/Tween.h"
#include "engine/World.h"
