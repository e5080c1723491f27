#include "game/menu/gameover/GameOverScreenEffects.h"

namespace Zandrel {

/// Passes on what the appear animation says.
class GameOverScreenTitle : public Component {
public:
    void OnAnimationCompleted() { gameOverScreen->AppearAnimationCompleted(); }
    void OnStatAppeared(GameOverScreenEffects::EffectType type) { effects->OnStatAppeared(type); }

private:
    Ref<GameOverScreen> gameOverScreen;
    Ref<GameOverScreenEffects> effects;
    EDITOR_FIELDS(GameOverScreenTitle, Component, gameOverScreen, effects)
    OPERATIONS(OnAnimationCompleted, OnStatAppeared)
};
COMPONENT(GameOverScreenTitle);

}  // namespace Zandrel
