#include "game/Zandrel.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/ScoreManager.h"
#include "game/round/weapons/PowerupManager.h"

namespace Zandrel {

/// What a round shows on the background: a power-up that runs, a highscore that has been beaten.
class BackgroundUI : public Singleton<BackgroundUI> {
protected:
    void OnCreated() override;

private:
    void OnPowerupStarted();
    void OnPowerupEnded();
    void OnNewHighscore();

    Ref<Object> powerupOverlayTemplate, highscoreLabel;
    EDITOR_FIELDS(BackgroundUI, Singleton<BackgroundUI>, powerupOverlayTemplate, highscoreLabel)

    Ref<Object> powerupOverlay;
};
COMPONENT(BackgroundUI);

void BackgroundUI::OnCreated() {
    Singleton::OnCreated();
    if (highscoreLabel) highscoreLabel->SetActive(false);
    PowerupManager::onPowerupStarted.Add(this, &BackgroundUI::OnPowerupStarted);
    PowerupManager::onPowerupEnded.Add(this, &BackgroundUI::OnPowerupEnded);
    ScoreManager::onNewHighscore.Add(this, &BackgroundUI::OnNewHighscore);
}

void BackgroundUI::OnPowerupStarted() {
    OnPowerupEnded();  // one overlay at a time
    powerupOverlay = Instantiate(powerupOverlayTemplate, Ref<Object>(object));
    if (Ref<ParticleEffect> effect = powerupOverlay->Find<ParticleEffect>()) effect->PlayParticles();
}

void BackgroundUI::OnPowerupEnded() {
    Destroy(powerupOverlay);
    powerupOverlay = {};
}

void BackgroundUI::OnNewHighscore() {
    if (!highscoreLabel || ScoreManager::GetActiveGamemodeHighscore() <= 0) return;
    highscoreLabel->SetActive(true);
    highscoreLabel->SetScale(0);
    ScaleTo(highscoreLabel, {1, 1}, 0.1f);
}

}  // namespace Zandrel
