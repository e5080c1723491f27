#pragma once

#include "game/foundation/SoundsManager.h"

namespace Zandrel {

class Weapon;

/// What a weapon sounds like: when it comes, when it is loaded for an aim, when it fires.
class WeaponSounds : public Component {
public:
    struct WeaponSoundData {
        Ref<Sound> sound;
        float volume = 0.6f;
        RECORD_FIELDS(WeaponSoundData, sound, volume)
    };

protected:
    void OnCreated() override;
    virtual void OnShotFired();
    static void Play(const WeaponSoundData& sound);
    Ref<Weapon> GetWeapon() const { return _weapon; }

private:
    void OnStartAim();
    void OnStopAim();

    bool _stopReloadSoundsOnAimStop = false;
    std::vector<WeaponSoundData> _shotSoundData, _reloadSoundData, _pickupSoundData;
    EDITOR_FIELDS(WeaponSounds, Component, _stopReloadSoundsOnAimStop, _shotSoundData, _reloadSoundData, _pickupSoundData)

    Ref<Weapon> _weapon;
    std::vector<AudioPlaybackHandle> reloadSounds;  // to be cut short
};

/// A revolver's drum turns on after the shot.
class RevolverSounds : public WeaponSounds {
protected:
    void OnShotFired() override;

private:
    WeaponSoundData _rotateSoundData;
    float _soundDelay = 0;
    EDITOR_FIELDS(RevolverSounds, WeaponSounds, _rotateSoundData, _soundDelay)
};

}  // namespace Zandrel
