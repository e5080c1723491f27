#include "engine/AudioSource.h"

#include "engine/SoundDevice.h"
#include "engine/Voice.h"

namespace engine {

COMPONENT(AudioSource);

void AudioSource::Play() {
    if (voice) {
        if (voice->paused) voice->SetPaused(false);
    } else if (sound && IsActiveAndEnabled()) {
        voice = SoundDevice::Start(*this);
    }
}

void AudioSource::Pause() {
    if (IsPlaying()) voice->SetPaused(true);
}

void AudioSource::Stop() {
    if (voice) voice->LetGo();
}

bool AudioSource::IsPlaying() const { return voice && !voice->paused; }

float AudioSource::Place() const { return voice ? voice->Place() : 0; }

void AudioSource::OnDeactivated() { Stop(); }

}  // namespace engine
