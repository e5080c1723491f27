#pragma once

#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

/// What is heard at one step of an animation.
template <class Step>
struct EventSound {
    Step type{};
    std::vector<Ref<Sound>> audioClips;
    RECORD_FIELDS(EventSound, type, audioClips)

    static void Play(const std::vector<EventSound>& all, Step step, float volume = 1) {
        auto found = std::find_if(all.begin(), all.end(), [step](const EventSound& each) { return each.type == step; });
        if (found != all.end()) Sounds()->PlayAudioClips(found->audioClips, volume);
    }
};

}  // namespace Zandrel
