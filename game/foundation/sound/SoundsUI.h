#pragma once

#include "engine/Sound.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Which clip each sound of the interface is.
class SoundsUI : public Component {
public:
    enum class Sound {
        Click,
        Select,
        Accept,
        Error,
        Purchase,
        Success,
        Popup,
        Scroll,
        Switch,
        BigReward,
        PriceCount,
        CoinsExplosion,
        ClickBack,
        Premium,
        Unlocked,
        CountLoop
    };
    struct SoundData {
        Ref<engine::Sound> audioClip;
        Sound sound = Sound::Click;
        RECORD_FIELDS(SoundData, audioClip, sound)
    };

    static Ref<engine::Sound> GetSoundUI(Sound sound);

private:
    std::vector<SoundData> soundData;
    EDITOR_FIELDS(SoundsUI, Component, soundData)
};
ENUM_NAMES(SoundsUI::Sound, Click, Select, Accept, Error, Purchase, Success, Popup, Scroll, Switch, BigReward,
           PriceCount, CoinsExplosion, ClickBack, Premium, Unlocked, CountLoop)

}  // namespace Zandrel
