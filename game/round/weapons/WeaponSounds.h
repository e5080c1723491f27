#pragma once

#include "engine/Skeleton.h"
#include "game/round/weapons/HeldSound.h"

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
    Routine Reload();

    bool _stopReloadSoundsOnAimStop = false;
    float _reloadSoundGap = 0.2f;  // seconds from one to the next
    std::vector<WeaponSoundData> _shotSoundData, _reloadSoundData, _pickupSoundData;
    EDITOR_FIELDS(WeaponSounds, Component, _stopReloadSoundsOnAimStop, _reloadSoundGap, _shotSoundData,
                  _reloadSoundData, _pickupSoundData)

    Ref<Weapon> _weapon;
    Routine reloading;
    std::vector<AudioPlaybackHandle> reloadSounds;  // to be cut short
};

/// Hums as long as the weapon is out.
class ChainLightningGunSounds : public WeaponSounds {
protected:
    void OnCreated() override;
    void OnFrame() override { hum.FollowPause(); }

private:
    void OnRemoveWeapon();

    float _electroSoundLoopDelay = 0;
    WeaponSoundData _electroSoundLoopData, _electroSoundStopData;
    EDITOR_FIELDS(ChainLightningGunSounds, WeaponSounds, _electroSoundLoopDelay, _electroSoundLoopData,
                  _electroSoundStopData)

    HeldSound hum;
};

/// A bird whose animation says when its beak and its wings are heard.
class ChickenSounds : public WeaponSounds {
protected:
    void OnCreated() override;
    virtual void HandleAnimationStateEvent(int track, const std::string& name);

private:
    Ref<Skeleton> _skeletionAnimation;
    std::vector<WeaponSoundData> _mouthSoundData, _wingSoundData;  // one by chance, and in turn
    EDITOR_FIELDS(ChickenSounds, WeaponSounds, _skeletionAnimation, _mouthSoundData, _wingSoundData)

    size_t _wingFlapCounter = 0;
};

/// A bird of tin: more of it rattles.
class MechaChickenSounds : public ChickenSounds {
protected:
    void HandleAnimationStateEvent(int track, const std::string& name) override;

private:
    WeaponSoundData _additionalWingSoundData, _reloadEventSoundData;
    EDITOR_FIELDS(MechaChickenSounds, ChickenSounds, _additionalWingSoundData, _reloadEventSoundData)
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
