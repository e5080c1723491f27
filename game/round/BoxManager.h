#pragma once

#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

class Box;
class BoxSpawnManager;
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
    void LoseLifeOrPowerup(bool shieldCounts);
    static bool ConsumePowerupLife();

    float boxKillDelay = 0.05f;
    Ref<Popup> missedPopup;
    bool preventLosing = false;
    EDITOR_FIELDS(BoxManager, Singleton<BoxManager>, boxKillDelay, missedPopup, preventLosing)

    Ref<ProtectionManager> protectionManager;
    float removeBoxPosY = -6;
    int allowableBlackBoxHits = 0;
};

/// Counts the lives. The last one ends the round.
class LivesManager : public Singleton<LivesManager> {
public:
    static constexpr int MAX_LIVES = 3;
    static inline StaticEvent<> onLiveRemoved, onLivesReset, onLivesUpdated;

    int CurrentLives() const { return currentLives; }
    int CurrentLivesLimit() const { return currentLivesLimit; }  ///< what a second chance gives back
    void RemoveLive();
    void ResetLives();
    void OverwriteLives(int lives);

protected:
    void OnCreated() override;

private:
    EDITOR_FIELDS(LivesManager, Singleton<LivesManager>)
    SHOWN(currentLives)
    int currentLives = MAX_LIVES, currentLivesLimit = MAX_LIVES;
};

/// The shield: raised by a miss, it forgives the others until the air is empty. Abilities may hold it up.
class ProtectionManager : public Component {
public:
    static inline StaticEvent<> onStartProtection, onStopProtection;

    bool ProtectionActive() const { return protectionActive || infiniteProtectionActive; }
    void StartProtection();
    void StopProtection();
    void StartInfiniteProtection();
    void StopInfiniteProtection();
    void ProtectedBoxMissed(Ref<Box> box);
    /// Whether there is still something to protect, once the missed box is gone.
    bool CanStartProtection(Ref<Box> missed) const;
    /// The same while the missed box still counts.
    bool CanStartProtection() const;

protected:
    void OnCreated() override;
    void OnDisposed() override;

private:
    bool AnyCostsALife(Ref<Box> except) const;
    void OnBoxDestroyed(Ref<Box>);
    void PauseSound();
    void ResumeSound();

    Ref<BoxSpawnManager> boxSpawnManager;
    Ref<Popup> shieldPopup;
    Ref<Sound> protectionSound;
    EDITOR_FIELDS(ProtectionManager, Component, boxSpawnManager, shieldPopup, protectionSound)

    bool protectionActive = false, infiniteProtectionActive = false, pausedAudio = false;
    AudioPlaybackHandle activeSoundHandle;
};

}  // namespace Zandrel
