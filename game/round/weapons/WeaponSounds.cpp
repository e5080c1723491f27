#include "game/round/weapons/WeaponSounds.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/Weapon.h"

namespace Zandrel {

COMPONENT(WeaponSounds);
COMPONENT(RevolverSounds);
COMPONENT(ChainLightningGunSounds);
COMPONENT(ChickenSounds);
COMPONENT(MechaChickenSounds);

void WeaponSounds::OnCreated() {
    _weapon = object->Find<Weapon>();
    _weapon->onStartAim.Add(this, &WeaponSounds::OnStartAim);
    _weapon->onStopAim.Add(this, &WeaponSounds::OnStopAim);
    _weapon->onShotFired.Add(this, &WeaponSounds::OnShotFired);
    for (const WeaponSoundData& each : _pickupSoundData) Play(each);
}

void WeaponSounds::Play(const WeaponSoundData& data) {
    if (data.sound) Sounds()->PlayAudioClip(data.sound, data.volume);
}

void WeaponSounds::OnStartAim() { reloading = Reload(); }

Routine WeaponSounds::Reload() {
    for (const WeaponSoundData& each : _reloadSoundData) {
        AudioPlaybackHandle sound = Sounds()->PlayAudioClip(each.sound, each.volume);
        if (_stopReloadSoundsOnAimStop) reloadSounds.push_back(sound);
        co_await Seconds(_reloadSoundGap);
    }
}

void WeaponSounds::OnStopAim() {
    reloading.Stop();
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

// --- the electric ones

void ChainLightningGunSounds::OnCreated() {
    WeaponSounds::OnCreated();
    GetWeapon()->onRemoveWeapon.Add(this, &ChainLightningGunSounds::OnRemoveWeapon);
    if (!_electroSoundLoopData.sound) return;
    ExtensionMethods::CallAfterDelay(
        this, [this] { hum.Start(_electroSoundLoopData.sound, _electroSoundLoopData.volume); }, _electroSoundLoopDelay);
}

void ChainLightningGunSounds::OnRemoveWeapon() {
    hum.Stop();
    Play(_electroSoundStopData);
}

// --- the birds

void ChickenSounds::OnCreated() {
    WeaponSounds::OnCreated();
    _skeletionAnimation->onEvent.Add(this, &ChickenSounds::HandleAnimationStateEvent);
}

void ChickenSounds::HandleAnimationStateEvent(int, const std::string& name) {
    if (!GameManager::IsPlaying()) return;
    if (name == "mouth_sound" && !_mouthSoundData.empty()) Play(Random::Of(_mouthSoundData));
    if (name == "wing_sound" && !_wingSoundData.empty())
        Play(_wingSoundData[_wingFlapCounter++ % _wingSoundData.size()]);
}

void MechaChickenSounds::HandleAnimationStateEvent(int track, const std::string& name) {
    ChickenSounds::HandleAnimationStateEvent(track, name);
    if (!GameManager::IsPlaying()) return;
    if (name == "wing_sound") Play(_additionalWingSoundData);
    if (name == "reload") Play(_reloadEventSoundData);
}

}  // namespace Zandrel
