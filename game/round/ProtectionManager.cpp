#include "game/round/ProtectionManager.h"

#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/LivesManager.h"
#include "game/round/PopupManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/PowerupManager.h"

namespace Zandrel {

COMPONENT(ProtectionManager);

namespace {
constexpr float kShieldVolume = 0.25f, kShieldFadeOut = 1;
}  // namespace

void ProtectionManager::OnCreated() {
    BoxSpawnManager::onBoxDestroyed.Add(this, &ProtectionManager::OnBoxDestroyed);
    GameManager::onGamePause.Add(this, &ProtectionManager::PauseSound);
    GameManager::onGameOver.Add(this, &ProtectionManager::PauseSound);
    GameManager::onGameResume.Add(this, &ProtectionManager::ResumeSound);
}

void ProtectionManager::OnDisposed() {
    if (AudioManager::Instance()) Sounds()->TryRemove(activeSoundHandle);
}

bool ProtectionManager::AnyCostsALife(Ref<Box> except) const {
    const std::vector<Ref<Box>>& air = boxSpawnManager->BoxesInAir();
    return air.size() > 1 &&
           std::any_of(air.begin(), air.end(), [&](const Ref<Box>& box) { return box != except && box->RemoveLive(); });
}

bool ProtectionManager::CanStartProtection(Ref<Box> missed) const {
    return LivesManager::Instance()->CurrentLives() > 1 && AnyCostsALife(missed) && !PowerupManager::IsPowerupActive();
}
bool ProtectionManager::CanStartProtection() const {
    return LivesManager::Instance()->CurrentLives() > 1 && AnyCostsALife({});
}

void ProtectionManager::StartProtection() {
    if (ProtectionActive()) return;
    Sounds()->TryRemove(activeSoundHandle);
    activeSoundHandle = Sounds()->PlayAudioClip(protectionSound, kShieldVolume);
    protectionActive = true;
    onStartProtection.Raise();
}

void ProtectionManager::StopProtection() {
    if (infiniteProtectionActive) return;
    AudioPlaybackHandle ending = activeSoundHandle;  // a shield raised meanwhile has a sound of its own
    Sounds()->TryFade(ending, 0, kShieldFadeOut).Then(Always([ending] {
        if (AudioManager::Instance()) Sounds()->TryRemove(ending);
    }));
    protectionActive = false;
    onStopProtection.Raise();
}

void ProtectionManager::StartInfiniteProtection() {
    if (GameManager::IsInSandbox()) return;
    StartProtection();
    infiniteProtectionActive = true;
}

void ProtectionManager::StopInfiniteProtection() {
    if (std::exchange(infiniteProtectionActive, false)) StopProtection();
}

void ProtectionManager::ProtectedBoxMissed(Ref<Box> box) {
    PopupManager::Instance()->CreatePopup(shieldPopup, box->object->Position());
}

void ProtectionManager::OnBoxDestroyed(Ref<Box>) {
    if (protectionActive && boxSpawnManager->BoxesInAir().empty()) StopProtection();
}

void ProtectionManager::PauseSound() { pausedAudio = Sounds()->TryPause(activeSoundHandle); }
void ProtectionManager::ResumeSound() {
    if (std::exchange(pausedAudio, false)) Sounds()->TryPlay(activeSoundHandle);
}

}  // namespace Zandrel
