#include "game/round/MomentSounds.h"

#include "game/foundation/sound/AudioManager.h"

namespace Zandrel {

COMPONENT(MomentSounds);

void MomentSounds::Play(Object& object, Ref<Sound> MomentSounds::* moment) {
    if (Ref<MomentSounds> sounds = object.Find<MomentSounds>())
        Sounds()->PlayAudioClip((*sounds).*moment, sounds->volume);
}

}  // namespace Zandrel
