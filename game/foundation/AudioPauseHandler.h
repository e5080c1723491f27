#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Pauses all sounds with the game.
class AudioPauseHandler : public Component {
protected:
    void OnCreated() override;

private:
    void OnGamePause();
    void OnGameResume();
    EDITOR_FIELDS(AudioPauseHandler, Component)
};

}  // namespace Zandrel
