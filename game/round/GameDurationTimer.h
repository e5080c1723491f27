#pragma once

#include "game/round/GameManager.h"

namespace Zandrel {

/// How long the round has been running, in seconds.
class GameDurationTimer : public Singleton<GameDurationTimer> {
public:
    float CurrentTime() const { return currentTime; }

protected:
    void OnFrame() override {
        if (GameManager::GameRunning) currentTime += Clock::Delta();
    }

private:
    EDITOR_FIELDS(GameDurationTimer, Singleton<GameDurationTimer>)
    SHOWN(currentTime)
    float currentTime = 0;
};

}  // namespace Zandrel
