#include "engine/Animator.h"

namespace engine {

ASSET(Clips);

}  // namespace engine
