#pragma once

#include "game/Zandrel.h"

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

}  // namespace Zandrel
