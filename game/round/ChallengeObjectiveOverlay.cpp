#include "game/round/ChallengeObjectiveOverlay.h"

#include "game/foundation/sound/AudioManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ChallengeObjectiveOverlay);

void ChallengeObjectiveOverlay::SetChallenge(Ref<ChallengeModeBase> challenge) {
    Write(description, challenge->GetDescription());
}
void ChallengeObjectiveOverlay::Appear() { Sounds()->PlayAudioClip(moveInSound); }
void ChallengeObjectiveOverlay::MoveOut() { Sounds()->PlayAudioClip(moveOutSound); }

}  // namespace Zandrel
