#pragma once

#include "engine/Sound.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// What is heard of a weapon, a shot or a box at moments that are neither shots nor bursts. Who lives through one says
/// so; content says whether it sounds.
class MomentSounds : public Component {
public:
    Ref<Sound> bounces;  ///< comes off a box or the edge of the picture
    Ref<Sound> empty;    ///< asked to fire without a round
    Ref<Sound> hits;     ///< a box; of a box: is hit and stays
    Ref<Sound> splits;   ///< its shot bursts into pieces
    Ref<Sound> summons;  ///< a dancer, a parade, lightning

    /// MomentSounds::Play(*object, &MomentSounds::bounces)
    static void Play(Object& object, Ref<Sound> MomentSounds::* moment);

private:
    float volume = 0.6f;
    EDITOR_FIELDS(MomentSounds, Component, bounces, empty, hits, splits, summons, volume)
};

}  // namespace Zandrel
