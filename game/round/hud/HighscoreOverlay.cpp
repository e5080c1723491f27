#include "game/Zandrel.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

/// The banner of a new record; its animation calls the rest.
class HighscoreOverlay : public Component {
public:
    void Peak();
    void MoveOut();
    void OnCompleted() { Destroy(Ref<Object>(object)); }

protected:
    void OnCreated() override;

private:
    Ref<Sound> moveInSound, moveOutSound;
    std::vector<Ref<Sound>> peakSoundEffects;
    EDITOR_FIELDS(HighscoreOverlay, Component, moveInSound, moveOutSound, peakSoundEffects)
    OPERATIONS(Peak, MoveOut, OnCompleted)
};
COMPONENT(HighscoreOverlay);

void HighscoreOverlay::OnCreated() { Sounds()->PlayAudioClip(moveInSound); }
void HighscoreOverlay::Peak() { Sounds()->PlayAudioClips(peakSoundEffects); }
void HighscoreOverlay::MoveOut() { Sounds()->PlayAudioClip(moveOutSound); }

}  // namespace Zandrel
