#include "game/round/hud/MissedDisplay.h"
#include "game/round/weapons/IPowerupLives.h"
#include "game/round/weapons/Powerup.h"
#include "game/round/weapons/PowerupManager.h"

namespace Zandrel {

/// The extra lives of an evolved power-up.
class PowerupLivesDisplay : public Component {
protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void SetUpIndicators();
    void RemoveIndicators();
    void OnPowerupLifeConsumed();

    Ref<Object> indicatorReference, indicatorParent;
    EDITOR_FIELDS(PowerupLivesDisplay, Component, indicatorReference, indicatorParent)
    std::vector<Ref<Object>> indicators;
    size_t nextIndicatorIndex = 0;
};
COMPONENT(PowerupLivesDisplay);

void PowerupLivesDisplay::OnCreated() {
    PowerupManager::onPowerupStarted.Add(this, &PowerupLivesDisplay::SetUpIndicators);
    PowerupManager::onPowerupEnded.Add(this, &PowerupLivesDisplay::RemoveIndicators);
    IPowerupLives::onPowerupLifeConsumed.Add(this, &PowerupLivesDisplay::OnPowerupLifeConsumed);
}

void PowerupLivesDisplay::OnStarted() {
    if (PowerupManager::IsPowerupActive()) SetUpIndicators();
}

void PowerupLivesDisplay::SetUpIndicators() {
    RemoveIndicators();
    nextIndicatorIndex = 0;
    Ref<Powerup> powerup = PowerupManager::Instance()->ActivePowerup();
    Ref<IPowerupLives> lives = powerup ? powerup->object->Find<IPowerupLives>() : Ref<IPowerupLives>();
    for (int i = 0; lives && i < lives->EvolvedPowerupLives(); i++)
        indicators.push_back(World::Instantiate(indicatorReference, indicatorParent));
}

void PowerupLivesDisplay::RemoveIndicators() {
    constexpr float kDelay = 0.3f, kShrink = 0.3f;
    for (Ref<Object> each : std::exchange(indicators, {})) {
        if (each) ScaleTo(each, {0, 0}, kShrink).After(kDelay).Then(Always([each] { Destroy(each); }));
    }
}

void PowerupLivesDisplay::OnPowerupLifeConsumed() {
    if (nextIndicatorIndex < indicators.size())
        indicators[nextIndicatorIndex++]->Find<MissedDisplayIndicator>()->PlayShake();
}

}  // namespace Zandrel
