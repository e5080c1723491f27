#include "game/round/weapons/HeldSound.h"

#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"

namespace Zandrel {

void HeldSound::Start(Ref<Sound> clip, float volume, float pitch) {
    Stop();
    handle = Sounds()->LoopAudioClip(clip, volume, pitch);
}

void HeldSound::Stop() {
    if (Sounds()) handle = Sounds()->RemoveAndInvalidate(handle);
    isPaused = false;
}

void HeldSound::FollowPause() {
    bool rests = !GameManager::IsPlaying();
    if (std::exchange(isPaused, rests) == rests) return;
    isPaused ? Sounds()->TryPause(handle) : Sounds()->TryPlay(handle);
}

}  // namespace Zandrel
