#pragma once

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

}  // namespace Zandrel
