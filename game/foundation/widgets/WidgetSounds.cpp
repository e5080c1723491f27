#include "engine/Scrolling.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/foundation/widgets/Buttons.h"

namespace Zandrel {

/// Is heard when it appears.
class PlaySound : public Component {
protected:
    void OnCreated() override { Sounds()->PlayAudioClip(appearSound); }

private:
    Ref<Sound> appearSound;
    EDITOR_FIELDS(PlaySound, Component, appearSound)
};
COMPONENT(PlaySound);

/// Is heard as long as its button is there, and fades out after it.
class LoopAudioSource : public ButtonSound {
protected:
    void OnCreated() override;
    void OnDisposed() override;

private:
    float volume = 0.5f;
    Ref<Sound> sound;
    EDITOR_FIELDS(LoopAudioSource, ButtonSound, volume, sound)
    AudioPlaybackHandle loopHandle;
};
COMPONENT(LoopAudioSource);

/// Lets each panel of a list be heard that comes to the middle.
class ScrollSnapScrollSound : public Component {
protected:
    void OnStarted() override {
        scrollSnap->onCentred.Add(For(this, [this](int, int) { Sounds()->PlayAudioClip(scrollSound); }));
    }

private:
    Ref<Sound> scrollSound;
    Ref<SnapList> scrollSnap;
    EDITOR_FIELDS(ScrollSnapScrollSound, Component, scrollSound, scrollSnap)
};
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
