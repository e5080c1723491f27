#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class Box;
class GameSceneSettings;
class Popup;
class ProtectionManager;

/// Decides what a missed box and a hit on a black one cost.
class BoxManager : public Singleton<BoxManager> {
public:
    static inline StaticEvent<> onBoxMissed;

    void BoxMissed(Ref<Box> box);
    /// Neither the shield nor a booster forgives it.
    void GameOverBoxHit();
    int AllowableBlackBoxHits() const { return allowableBlackBoxHits; }
    void RemoveAllowableBlackBoxHit();

    float BoxKillDelay() const { return boxKillDelay; }    ///< seconds between a hit and the removal
    float RemoveBoxPosY() const { return removeBoxPosY; }  ///< who is below it has left the screen
    Ref<ProtectionManager> GetProtectionManager() const { return protectionManager; }

protected:
    void OnCreated() override;

private:
    void OnGameStart();
    void ApplyGameSceneSettings(Ref<GameSceneSettings> settings);
    void MissedInSandbox();
    void LoseLifeOrPowerup(bool powerupPays);
    static bool ConsumePowerupLife();

    float boxKillDelay = 0.05f;
    Ref<Popup> missedPopup;
    bool preventLosing = false;
    EDITOR_FIELDS(BoxManager, Singleton<BoxManager>, boxKillDelay, missedPopup, preventLosing)

    Ref<ProtectionManager> protectionManager;
    float removeBoxPosY = -6;
    int allowableBlackBoxHits = 0;
};

}  // namespace Zandrel
