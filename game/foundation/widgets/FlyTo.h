#pragma once

#include "engine/Particles.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Lets particles fly to a place on the screen, such as a balance. `arrived` is called once: for the first that gets
/// there, or after some seconds if none does.
void FlyTo(Component* owner, Ref<Object> attractorTemplate, Ref<Particles> particles, Ref<Object> target,
           std::function<void()> arrived);

}  // namespace Zandrel
