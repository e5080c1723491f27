#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// The banner of a new record; its animation calls the rest.
class HighscoreOverlay : public Component {
public:
    void Peak();
    void MoveOut();
    void OnCompleted() { Destroy(Ref<Object>(object)); }

protected:
    void OnCreated() override;

private:
    Ref<Sound> moveInSound, moveOutSound;
    std::vector<Ref<Sound>> peakSoundEffects;
    EDITOR_FIELDS(HighscoreOverlay, Component, moveInSound, moveOutSound, peakSoundEffects)
    OPERATIONS(Peak, MoveOut, OnCompleted)
};

}  // namespace Zandrel
