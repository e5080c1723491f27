#include "game/collection/goals/ChallengeManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/menu/home/GameModeScrollView.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// The card of the dares in the menu. Without a trusted date there is none.
class ChallengeGameModeContainer : public LockedGameModeContainer {
public:
    void OnReconnectClicked() { ValidatedDateProvider::Instance()->FetchValidDate(true, true, false); }

protected:
    Scenes GameScene() const override { return Scenes::Interlude_ChallengeModes; }
    bool IsOpen() const override { return !IsLocked() && ChallengeManager::Instance()->HasChallenge(); }
    void CheckLocked() override {
        LockedGameModeContainer::CheckLocked();
        const ChallengeEntry* today = ChallengeManager::Instance()->ActiveChallenge();
        bool isOpen = IsOpen(), isCompleted = ChallengeManager::Instance()->IsChallengeCompleted();
        offlineOverlay->SetActive(!today && !IsLocked());
        Write(challengeNameText, isOpen ? today->challengeName : name);
        Write(HighscoreText(), isOpen ? (isCompleted ? textCompleted : textNotCompleted).Value() : "");
    }

private:
    LocalizedString name{"mode.challenge.name"}, textCompleted{"menu.challenge_done"},
        textNotCompleted{"menu.challenge_open"};
    Ref<Label> challengeNameText;
    Ref<Object> offlineOverlay;
    EDITOR_FIELDS(ChallengeGameModeContainer, LockedGameModeContainer, textCompleted, textNotCompleted,
                  challengeNameText, offlineOverlay)
    OPERATIONS(OnReconnectClicked)
};
COMPONENT(ChallengeGameModeContainer);

}  // namespace Zandrel
