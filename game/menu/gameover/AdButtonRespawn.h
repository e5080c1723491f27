#pragma once

#include "engine/Image.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

class GameOverScreen;
class Stopwatch;

/// The offer to go on with the round: for a key, else for an advertisement, as long as the stopwatch runs.
class AdButtonRespawn : public Component {
public:
    void ButtonPressed();
    /// No weapon comes along in this mode.
    void ForceDisableExtraReward() { preventExtraReward = true; }
    /// It has appeared.
    void OnPopupCompleted();

protected:
    void OnCreated() override;
    void OnDeactivated() override;

private:
    void ShowExtraReward();
    Routine Tick();
    void StopTimer();
    void NextState();
    void AdReward();

    Ref<Stopwatch> stopwatch;
    Ref<Object> normalText, freeRespawnIcon, extraReward;
    Ref<Image> extraRewardGunIcon;
    Ref<Animator> extraRewardRewardGunIconAnimator;
    Ref<Object> skipButton;
    Ref<GameOverScreen> gameOverScreen;
    Ref<Sound> appearSound, extraRewardSound, tickSound;
    float skipButtonAppearDelay = 2, tickSoundInterval = 1;
    EDITOR_FIELDS(AdButtonRespawn, Component, stopwatch, normalText, freeRespawnIcon, extraReward, extraRewardGunIcon,
                  extraRewardRewardGunIconAnimator, skipButton, gameOverScreen, appearSound, extraRewardSound,
                  tickSound, skipButtonAppearDelay, tickSoundInterval)
    OPERATIONS(ButtonPressed, OnPopupCompleted)

    bool hasExtraReward = false, preventExtraReward = false, isFree = false, used = false;
    Routine tickSoundRoutine;
};

}  // namespace Zandrel
