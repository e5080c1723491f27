#include "game/round/BoxManager.h"

#include "game/collection/balances/BoosterManagers.h"
#include "game/foundation/popups/BackgroundDarkener.h"
#include "game/round/CameraShake.h"
#include "game/round/GameManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/Lesson.h"
#include "game/round/LivesManager.h"
#include "game/round/Popup.h"
#include "game/round/PopupManager.h"
#include "game/round/ProtectionManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/IPowerupLives.h"
#include "game/round/weapons/PowerupManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(BoxManager);

namespace {
constexpr float kDarkSeconds = 1;
}  // namespace

// --- misses

void BoxManager::OnCreated() {
    Singleton::OnCreated();
    protectionManager = object->Find<ProtectionManager>();
    ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &BoxManager::ApplyGameSceneSettings);
    GameManager::onGameStart.Add(this, &BoxManager::OnGameStart);
}

void BoxManager::ApplyGameSceneSettings(Ref<GameSceneSettings> settings) { removeBoxPosY = settings->RemoveBoxPosY(); }

void BoxManager::BoxMissed(Ref<Box> box) {
    if (GameManager::IsInSandbox()) return MissedInSandbox();
    if (!GameManager::GameRunning || preventLosing) return;
    CameraShake::Instance()->TriggerShake();
    if (protectionManager->ProtectionActive()) return protectionManager->ProtectedBoxMissed(box);

    if (protectionManager->CanStartProtection(box)) protectionManager->StartProtection();
    BackgroundDarkener::RequestDarken(kDarkSeconds);
    PopupManager::Instance()->CreatePopup(missedPopup, box->object->Position());
    onBoxMissed.Raise();
    bool powerupPays = PowerupManager::IsPowerupActiveDebounced() && !GameManager::IsInComboMode();
    if (powerupPays && protectionManager->ProtectionActive()) return protectionManager->ProtectedBoxMissed(box);
    LoseLifeOrPowerup(powerupPays);
}

/// It costs no more than the combo.
void BoxManager::MissedInSandbox() {
    if (GameManager::IsPlaying() && !preventLosing) onBoxMissed.Raise();
}

/// A power-up pays with a spare life of its own or with its end, else the player does with a life.
void BoxManager::LoseLifeOrPowerup(bool powerupPays) {
    if (protectionManager->CanStartProtection()) protectionManager->StartProtection();
    if (!powerupPays) {
        LivesManager::Instance()->RemoveLive();
    } else if (!ConsumePowerupLife()) {
        PowerupManager::Instance()->WillEndPowerup(true);
    }
}

bool BoxManager::ConsumePowerupLife() {
    Ref<Weapon> weapon = WeaponManager::Instance()->ActiveWeapon();
    Ref<IPowerupLives> spare = weapon ? weapon->object->Find<IPowerupLives>() : Ref<IPowerupLives>();
    return spare && spare->TryConsumePowerupLife();
}

// --- black boxes

void BoxManager::GameOverBoxHit() {
    if (Lesson::TutorialActiveOrWillBeActive || GameManager::IsInSandbox()) return;
    bool powerup = PowerupManager::IsPowerupActiveDebounced();
    if (powerup && (GameManager::IsInComboMode() || protectionManager->ProtectionActive())) return;
    LoseLifeOrPowerup(powerup);
}

void BoxManager::OnGameStart() {
    Ref<BlackBusterManager> booster = BlackBusterManager::Instance();
    bool helps = GameManager::IsScored() && booster && booster->IsBoosterSelected();
    allowableBlackBoxHits = helps ? booster->AllowableBlackBoxHits() : 0;
}

void BoxManager::RemoveAllowableBlackBoxHit() {
    if (allowableBlackBoxHits <= 0) return;
    allowableBlackBoxHits--;
    BlackBusterManager::Instance()->NotifyAllowableBlackBoxHitsChanged();
}

}  // namespace Zandrel
