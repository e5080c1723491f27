#include "game/weapons/WeaponSounds.h"

#include "game/foundation/AudioManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/weapons/Weapon.h"

namespace Zandrel {

COMPONENT(WeaponSounds);
COMPONENT(RevolverSounds);

void WeaponSounds::OnCreated() {
    _weapon = object->Find<Weapon>();
    _weapon->onStartAim.Add(this, &WeaponSounds::OnStartAim);
    _weapon->onStopAim.Add(this, &WeaponSounds::OnStopAim);
    _weapon->onShotFired.Add(this, &WeaponSounds::OnShotFired);
    for (const WeaponSoundData& each : _pickupSoundData) Play(each);
}

void WeaponSounds::Play(const WeaponSoundData& data) { Sounds()->PlayAudioClip(data.sound, data.volume); }

void WeaponSounds::OnStartAim() {
    for (const WeaponSoundData& each : _reloadSoundData) {
        AudioPlaybackHandle sound = Sounds()->PlayAudioClip(each.sound, each.volume);
        if (_stopReloadSoundsOnAimStop) reloadSounds.push_back(sound);
    }
}

void WeaponSounds::OnStopAim() {
    for (const AudioPlaybackHandle& sound : std::exchange(reloadSounds, {})) Sounds()->TryRemove(sound);
}

void WeaponSounds::OnShotFired() {
    OnStopAim();
    for (const WeaponSoundData& each : _shotSoundData) Play(each);
}

void RevolverSounds::OnShotFired() {
    WeaponSounds::OnShotFired();
    ExtensionMethods::CallAfterDelay(this, [this] { Play(_rotateSoundData); }, _soundDelay);
}

}  // namespace Zandrel
