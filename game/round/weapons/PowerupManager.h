#pragma once

#include "engine/Sound.h"
#include "game/Zandrel.h"

namespace Zandrel {

class GameSceneSettings;
class Popup;
class Powerup;

/// Knows the temporary weapon that is out, and gives the player the own one back at its end.
class PowerupManager : public Singleton<PowerupManager> {
public:
    static inline StaticEvent<> onPowerupStarted;
    static inline StaticEvent<> onWillEndPowerup;  ///< it has been asked to go
    static inline StaticEvent<> onPowerupEnded;    ///< it has gone

    static bool IsPowerupActive() { return Instance() && Instance()->activePowerup && !Instance()->willEndPowerup; }
    /// Also for a moment after its end: that forgives misses and empty magazines.
    static bool IsPowerupActiveDebounced();

    /// Begins its end. Does nothing while it ends already.
    void WillEndPowerup(bool showPowerupEndedPopup);

    Ref<Powerup> ActivePowerup() const { return activePowerup; }

    // --- for the power-up itself
    void PowerupStarted(Ref<Powerup> powerup, bool destroyAllBoxes);
    void FireWillEndEffects();
    void PowerupEnded();

protected:
    void OnCreated() override;

private:
    void ApplyGameSceneSettings(Ref<GameSceneSettings> settings);

    Ref<Popup> powerupEndedPopup;
    Ref<Sound> powerupEndSound;
    EDITOR_FIELDS(PowerupManager, Singleton<PowerupManager>, powerupEndedPopup, powerupEndSound)

    Ref<Powerup> activePowerup;
    bool willEndPowerup = false;
    float powerupStartedZoom = 0;
    Routine powerupEndedDebouncedRoutine;
};

}  // namespace Zandrel
