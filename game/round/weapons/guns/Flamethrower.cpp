#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/weapons/ContinuousWeapon.h"

namespace Zandrel {

/// A pilot flame, and a long one while the player aims: its particles set boxes on fire. Evolved, it is broad and lasts
/// longer.
class Flamethrower : public ContinuousWeapon {
public:
    float GetBulletSpeed() const override { return 100; }

protected:
    void OnCreated() override;
    void ShowRunning(bool on) override;
    void OnFormChanged() override;

private:
    /// Its end is heard at every pause, also while only the pilot flame burns. A long flame is stopped after this.
    void HissWhenIdle() {
        if (!CanExpire()) onStopRunning.Raise();
    }
    void OnNewGameSceneSettings(Ref<GameSceneSettings> settings);

    Ref<ParticleEffect> ignitionFlame, flame;
    float evolvedConeWidth = 1;
    float addPowerupDuration = 0;
    EDITOR_FIELDS(Flamethrower, ContinuousWeapon, ignitionFlame, flame, evolvedConeWidth, addPowerupDuration)

    float originalPowerupDuration = 0;
};
COMPONENT(Flamethrower);

void Flamethrower::OnCreated() {
    GameManager::onGameOver.Add(this, &Flamethrower::HissWhenIdle);
    GameManager::onGamePause.Add(this, &Flamethrower::HissWhenIdle);
    ContinuousWeapon::OnCreated();
    originalPowerupDuration = BulletInterface()->Find<ExpireInterface>()->Duration();
    OnNewGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &Flamethrower::OnNewGameSceneSettings);
    ignitionFlame->PlayParticles();
}

/// In a wider picture it reaches farther.
void Flamethrower::OnNewGameSceneSettings(Ref<GameSceneSettings> settings) {
    for (Ref<Particles> fire : flame->ParticleSystems())
        fire->speed = {settings->FlameLength(), settings->FlameLength()};
}

void Flamethrower::ShowRunning(bool on) {
    GetAnimator()->SetBool("active", on);
    (on ? flame : ignitionFlame)->PlayParticles();
    (on ? ignitionFlame : flame)->StopParticles();
}

// --- its stronger form

void Flamethrower::OnFormChanged() {
    ContinuousWeapon::OnFormChanged();
    float width = HasEvolved() ? evolvedConeWidth : 1 / evolvedConeWidth;
    for (Ref<Particles> fire : flame->ParticleSystems()) {
        fire->sizeFactor *= width;
        fire->spread *= width;  // what looks burning burns
    }
    if (!BulletInterface()) return;
    float more = HasEvolved() ? addPowerupDuration : 0;
    BulletInterface()->Find<ExpireInterface>()->SetDuration(originalPowerupDuration + more);
}

}  // namespace Zandrel
