#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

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

}  // namespace Zandrel
