#include "game/round/hud/HighscoreOverlay.h"

#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

COMPONENT(HighscoreOverlay);

void HighscoreOverlay::OnCreated() { Sounds()->PlayAudioClip(moveInSound); }
void HighscoreOverlay::Peak() { Sounds()->PlayAudioClips(peakSoundEffects); }
void HighscoreOverlay::MoveOut() { Sounds()->PlayAudioClip(moveOutSound); }

}  // namespace Zandrel
