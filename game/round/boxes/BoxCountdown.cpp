#include "game/round/boxes/BoxCountdown.h"

#include "engine/Collider.h"
#include "game/collection/BoxTypes.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/IngameScoreMultiplier.h"
#include "game/round/MomentSounds.h"
#include "game/round/ScoreManager.h"
#include "game/round/SlowmotionManager.h"
#include "game/round/boxes/BoxCollisionForwarder.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/Powerup.h"
#include "game/round/weapons/PowerupManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(BoxCountdown);

void BoxCountdown::OnCreated() {
    BoxPowerup::OnCreated();
    object->Find<Collider>()->SetTrigger(true);  // shots go through
    counter = Random::Int(startCount.min, std::max(startCount.min, startCount.max - 1));
    Write(countLabel, std::to_string(counter));
    const WeaponStats* weapon = WeaponManager::Instance()->CurrentLevelWeaponStats();
    if (weapon) scoreOnHit = RoundUp(hitScoreFactor * static_cast<float>(weapon->ScoreStats()));
}

/// Whatever the skin of the power-ups, it looks and bursts like a clock.
void BoxCountdown::ApplyCustomization() {
    Ref<Picture> clock = sprite->picture;
    BoxPowerup::ApplyCustomization();
    sprite->picture = clock;
    UseOwnExplosion();
}

/// When the round is lost it bursts like any other box.
void BoxCountdown::HandleProjectileCollision(float boxKillDelay) {
    if (!GameManager::IsPlaying()) return BoxPowerup::HandleProjectileCollision(boxKillDelay);
    if (!started && willReward) StartBoxCountdown();  // not again when its time is over
    if (counter == 1) {
        MarkBoxDestroyedByProjectileCollision();
        BoxSpawnManager::Instance()->RemoveBox(this);
    }
    MomentSounds::Play(*object, &MomentSounds::hits);
    int score = IngameScoreMultiplier::GetMultipliedScore(scoreOnHit);
    ScoreManager::AddScore(score);
    totalScore += score;
    BulletManager::Instance()->AddBullet(1);
    object->SetScale(object->Scale() + Vec2{scaleFactor, scaleFactor});
    Write(countLabel, std::to_string(--counter));
    collision->ResetCollision();
}

void BoxCountdown::StartBoxCountdown() {
    started = true;
    if (!GameManager::IsInSandbox()) {  // which has its own weapons
        WeaponManager::onWeaponSwitched.Add(this, &BoxCountdown::SetBoxCountdownMinigun);
        WeaponManager::Instance()->WillSwitchWeapon(WeaponToSpawn()->GetSelectedOrDefaultWeaponCustomization());
        InvokePowerupCollectedEvent();
    }
    SlowmotionManager::Instance()->StartSlowmotion(duration, slowmotionTimeScale, false);
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            willReward = false;
            StopBoxCountdown();
        },
        duration);
}

void BoxCountdown::SetBoxCountdownMinigun(Ref<Weapon> weapon) {
    WeaponManager::onWeaponSwitched.Remove(this, &BoxCountdown::SetBoxCountdownMinigun);
    if (Ref<PowerupMinigun> powerup = weapon->object->Find<PowerupMinigun>()) powerup->SetBoxCountdownMinigun();
}

void BoxCountdown::StopBoxCountdown() {
    if (!std::exchange(started, false)) return;
    if (SlowmotionManager::Instance()) SlowmotionManager::Instance()->StopSlowmotion();
    if (PowerupManager::IsPowerupActive()) PowerupManager::Instance()->WillEndPowerup(false);
}

void BoxCountdown::OnDisposed() {
    BoxPowerup::OnDisposed();
    if (IsRemoved()) StopBoxCountdown();  // else the round goes with it
}

void BoxCountdown::Reward() {
    if (!willReward) return;
    if (!alreadyGrantedReward) {
        if (!WeaponAbilityHandler::IsAbilityActive) Sounds()->PlayAudioClip(rewardSound);
        totalScore += IngameScoreMultiplier::GetMultipliedScore(Score());
        std::string sum = ExtensionMethods::FormatWithSeparators(totalScore);
        AddPopupData(PopupData(PopupType::Special).SetTextPopup("+" + sum + "!"));
    }
    BoxPowerup::Reward();
}

}  // namespace Zandrel
