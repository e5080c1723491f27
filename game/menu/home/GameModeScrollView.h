#pragma once

#include "engine/Controls.h"
#include "engine/Scrolling.h"
#include "game/collection/RewardType.h"
#include "game/foundation/Scenes.h"

namespace Zandrel {

class GameModeContainer;

/// The ways to play, side by side; the one in the middle draws the eye. It stays there until the next visit.
class GameModeScrollView : public Component {
public:
    void FocusOnGamemode(Gamemode gamemode);
    bool IsGamemodeFocused(Gamemode gamemode) const;
    /// When the menu opens next.
    static void FocusOnceOpened(Gamemode gamemode) { focusOnStart = gamemode; }

protected:
    void OnStarted() override;

private:
    void Refresh();

    Ref<SnapList> scrollSnap;
    std::vector<Ref<GameModeContainer>> gameModeContainers;
    EDITOR_FIELDS(GameModeScrollView, Component, scrollSnap, gameModeContainers)
    static inline PerRun<std::optional<Gamemode>> focusOnStart;
};

/// Hears the animation of a card.
class GameModeContainerAnimatorEvents : public Component {
public:
    Event<> OnMoveInAnimationCompleted;
    void MoveInAnimationCompleted() { OnMoveInAnimationCompleted.Raise(); }

private:
    EDITOR_FIELDS(GameModeContainerAnimatorEvents, Component)
    OPERATIONS(MoveInAnimationCompleted)
};

/// One way to play: its best result, and the button that leads there.
class GameModeContainer : public Component {
public:
    Gamemode GetGamemode() const { return gamemode; }
    virtual void EnablePlayButtonEffects() { SetEffects(true); }
    virtual void DisablePlayButtonEffects() { SetEffects(false); }
    virtual void PlayButtonClicked();
    /// Only the card in the middle has a golden button.
    void ShowInMiddle(bool isInMiddle) { mainFace->SetActive(isInMiddle); }

protected:
    void OnStarted() override;
    virtual int GameModeHighscore() const { return 0; }
    virtual Scenes GameScene() const = 0;
    void SetEffects(bool on);
    Ref<Label> HighscoreText() const { return hightscoreText; }

private:
    Gamemode gamemode{};
    Ref<Label> hightscoreText;
    Ref<Animator> playButtonAnimator;
    Ref<Shine> playButtonShine;
    Ref<Object> mainFace;
    LocalizedString highscoreStringL{"menu.best"};
    EDITOR_FIELDS(GameModeContainer, Component, gamemode, hightscoreText, playButtonAnimator, playButtonShine, mainFace,
                  highscoreStringL)
    OPERATIONS(PlayButtonClicked)
};

class ClassicGameModeContainer : public GameModeContainer {
public:
    void PlayButtonClicked() override;

protected:
    int GameModeHighscore() const override;
    Scenes GameScene() const override { return Scenes::Interlude_NormalModes; }
    EDITOR_FIELDS(ClassicGameModeContainer, GameModeContainer)
};

class SandboxGameModeContainer : public GameModeContainer {
public:
    void EnablePlayButtonEffects() override { SetEffects(false); }

protected:
    Scenes GameScene() const override { return Scenes::SandboxScene; }
    void PlayButtonClicked() override;
    EDITOR_FIELDS(SandboxGameModeContainer, GameModeContainer)
};

/// Closed below a player level.
class LockedGameModeContainer : public GameModeContainer {
public:
    void EnablePlayButtonEffects() override { SetEffects(IsOpen()); }

protected:
    void OnStarted() override;
    virtual bool IsOpen() const { return !IsLocked(); }
    bool IsLocked() const;
    virtual void CheckLocked();

private:
    int minLevelToPlay = 5;
    LocalizedString formatLevelNotReached;
    Ref<Button> startButton;
    Ref<Object> lockedOverlay;
    Ref<Label> lockedText;
    Ref<GameModeScrollView> gameModeScrollView;
    EDITOR_FIELDS(LockedGameModeContainer, GameModeContainer, minLevelToPlay, formatLevelNotReached, startButton,
                  lockedOverlay, lockedText, gameModeScrollView)
};

class HardcoreGameModeContainer : public LockedGameModeContainer {
public:
    void PlayButtonClicked() override;

protected:
    int GameModeHighscore() const override;
    Scenes GameScene() const override { return Scenes::Interlude_NormalModes; }
    EDITOR_FIELDS(HardcoreGameModeContainer, LockedGameModeContainer)
};

class ComboModeContainer : public LockedGameModeContainer {
public:
    void EnablePlayButtonEffects() override { SetEffects(false); }

protected:
    int GameModeHighscore() const override;
    Scenes GameScene() const override { return Scenes::Interlude_ComboMode; }
    EDITOR_FIELDS(ComboModeContainer, LockedGameModeContainer)
};

/// Hides the star level until the player can earn it.
class MenuManager : public Component {
public:
    Ref<GameModeScrollView> GetGameModeScrollView() const { return gameModeScrollView; }

protected:
    void OnStarted() override;

private:
    void UpdateLayout();
    Ref<GameModeScrollView> gameModeScrollView;
    Ref<Object> specialLevelDisplay;
    EDITOR_FIELDS(MenuManager, Component, gameModeScrollView, specialLevelDisplay)
};

}  // namespace Zandrel
