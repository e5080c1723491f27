#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Pauses all sounds with the game, and while the sandbox is set up.
class AudioPauseHandler : public Component {
protected:
    void OnCreated() override;

private:
    void Pause();
    void Continue();
    EDITOR_FIELDS(AudioPauseHandler, Component)
};

}  // namespace Zandrel
