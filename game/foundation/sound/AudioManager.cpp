#include "game/foundation/sound/AudioManager.h"

namespace Zandrel {

COMPONENT(AudioManager);

Ref<SoundsManager> Sounds() {
    Ref<AudioManager> manager = AudioManager::Instance();
    return manager ? manager->Sounds() : Ref<SoundsManager>();
}

}  // namespace Zandrel
