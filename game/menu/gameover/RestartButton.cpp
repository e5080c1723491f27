#include "game/menu/gameover/GameOverScreen.h"

namespace Zandrel {

/// Leads into the next round, and draws the eye unless there is a weapon to be had.
class RestartButton : public Component {
protected:
    void OnCreated() override {
        if (!gameOverScreen->NavigationButtonsActionWeapon()) ownAnimator->SetBool("action", true);
    }

private:
    Ref<Animator> ownAnimator;
    Ref<GameOverScreen> gameOverScreen;
    EDITOR_FIELDS(RestartButton, Component, ownAnimator, gameOverScreen)
};
COMPONENT(RestartButton);

}  // namespace Zandrel
