#pragma once

#include "engine/Label.h"
#include "game/round/ChallengeModes.h"

namespace Zandrel {

/// Says at the start of a dare what it asks for, and goes by itself.
class ChallengeObjectiveOverlay : public Component {
public:
    void SetChallenge(Ref<ChallengeModeBase> challenge);

    // --- called by its animation
    void Appear();
    void MoveOut();
    void OnCompleted() { Destroy(object); }

private:
    Ref<Label> description;
    Ref<Sound> moveInSound, moveOutSound;
    EDITOR_FIELDS(ChallengeObjectiveOverlay, Component, description, moveInSound, moveOutSound)
    OPERATIONS(Appear, MoveOut, OnCompleted)
};

}  // namespace Zandrel
