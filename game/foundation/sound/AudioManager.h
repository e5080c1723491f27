#pragma once

#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

class MusicManager;

/// Where everybody finds the sounds and the music.
class AudioManager : public SingletonDDOL<AudioManager> {
public:
    Ref<SoundsManager> Sounds() const { return soundsManager; }
    /// The music follows the rounds, so it stands above this: who asks for it includes it.
    template <class T = MusicManager>
    Ref<T> Music() const {
        return musicManager->Find<T>();
    }
    Ref<SoundsUI> GetSoundsUI() const { return soundsUI; }

private:
    Ref<Object> musicManager;
    Ref<SoundsManager> soundsManager;
    Ref<SoundsUI> soundsUI;
    EDITOR_FIELDS(AudioManager, SingletonDDOL<AudioManager>, musicManager, soundsManager, soundsUI)
};

/// From anywhere: Sounds()->PlayAudioClip(...). Empty only while the program starts and ends.
Ref<SoundsManager> Sounds();

}  // namespace Zandrel
