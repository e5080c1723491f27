#pragma once

#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

class MusicManager;

/// Where everybody finds the sounds and the music.
class AudioManager : public SingletonDDOL<AudioManager> {
public:
    Ref<SoundsManager> Sounds() const { return soundsManager; }
    Ref<MusicManager> Music() const { return musicManager; }
    Ref<SoundsUI> GetSoundsUI() const { return soundsUI; }

private:
    Ref<MusicManager> musicManager;
    Ref<SoundsManager> soundsManager;
    Ref<SoundsUI> soundsUI;
    EDITOR_FIELDS(AudioManager, SingletonDDOL<AudioManager>, musicManager, soundsManager, soundsUI)
};

/// From anywhere: Sounds()->PlayAudioClip(...). Empty only while the program starts and ends.
Ref<SoundsManager> Sounds();

}  // namespace Zandrel
