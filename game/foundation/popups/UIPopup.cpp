#include "game/foundation/popups/UIPopup.h"

#include "game/foundation/sound/AudioManager.h"

namespace Zandrel {

COMPONENT(UIPopup);

namespace {
constexpr float kCloseVolume = 0.8f;
}  // namespace

void UIPopup::OnCreated() {
    if (playPopupSound) Sounds()->PlayAudioClip(SoundsUI::Sound::Popup);
    for (const SoundData& each : additionalSoundsToPlay) Sounds()->PlayAudioClip(each.sound, each.volume);
}

/// Once, also when its time runs out in the frame in which the player closes it.
void UIPopup::Close() {
    if (object->IsBeingDestroyed()) return;
    if (playCloseSound) Sounds()->PlayAudioClip(SoundsUI::Sound::ClickBack, kCloseVolume);
    Destroy(Ref<Object>(object));
    onPopupDestroyed.Raise();
}

}  // namespace Zandrel
