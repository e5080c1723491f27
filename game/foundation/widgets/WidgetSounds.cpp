#include "game/foundation/widgets/WidgetSounds.h"

namespace Zandrel {

COMPONENT(PlaySound);
COMPONENT(LoopAudioSource);
COMPONENT(ScrollSnapScrollSound);

void LoopAudioSource::OnCreated() {
    ButtonSound::OnCreated();
    loopHandle = Sounds()->LoopAudioClip(sound, volume);
}

void LoopAudioSource::OnDisposed() {
    if (!Sounds()) return;
    Sounds()->TryFade(loopHandle, 0, 1).Then(Always([handle = loopHandle] { Sounds()->TryRemove(handle); }));
}

}  // namespace Zandrel
