#include "game/menu/home/GameModeScrollView.h"

#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/menu/home/InterludeNormalModesManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/sandbox/SandboxManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(GameModeScrollView);
COMPONENT(GameModeContainerAnimatorEvents);
COMPONENT(GameModeContainer);
COMPONENT(ClassicGameModeContainer);
COMPONENT(SandboxGameModeContainer);
COMPONENT(LockedGameModeContainer);
COMPONENT(HardcoreGameModeContainer);
COMPONENT(ComboModeContainer);
COMPONENT(MenuManager);

// --- the list

void GameModeScrollView::OnStarted() {
    scrollSnap->JumpTo(DataManager::LoadInt(DataManagerKeys::FOCUSED_GAMEMODE_INDEX, 1));
    if (std::optional<Gamemode> wanted = std::exchange(focusOnStart.Get(), {})) FocusOnGamemode(*wanted);
    scrollSnap->onCentred.Add(For(this, [this](int, int) { Refresh(); }));
    Refresh();
}

void GameModeScrollView::Refresh() {
    DataManager::Save(scrollSnap->Index(), DataManagerKeys::FOCUSED_GAMEMODE_INDEX);
    for (size_t i = 0; i < gameModeContainers.size(); i++) {
        if (!gameModeContainers[i]) continue;
        bool centred = static_cast<int>(i) == scrollSnap->Index();
        gameModeContainers[i]->ShowInMiddle(centred);
        centred ? gameModeContainers[i]->EnablePlayButtonEffects() : gameModeContainers[i]->DisablePlayButtonEffects();
    }
}

void GameModeScrollView::FocusOnGamemode(Gamemode gamemode) {
    for (size_t i = 0; i < gameModeContainers.size(); i++) {
        if (gameModeContainers[i]->GetGamemode() == gamemode) return scrollSnap->JumpTo(static_cast<int>(i));
    }
}

bool GameModeScrollView::IsGamemodeFocused(Gamemode gamemode) const {
    auto index = static_cast<size_t>(scrollSnap->Index());
    return index < gameModeContainers.size() && gameModeContainers[index]->GetGamemode() == gamemode;
}

// --- the cards

void GameModeContainer::OnStarted() {
    if (!hightscoreText || !highscoreStringL) return;
    std::string best = highscoreStringL.Value() + ": " + ExtensionMethods::FormatWithSeparators(GameModeHighscore());
    Write(hightscoreText, best);
}

void GameModeContainer::SetEffects(bool on) {
    playButtonAnimator->SetEnabled(on);
    playButtonShine->SetEnabled(on);
}

void GameModeContainer::PlayButtonClicked() { SceneFadeManager::Instance()->FadeToScene(GameScene()); }

int ClassicGameModeContainer::GameModeHighscore() const { return ScoreManager::ClassicHighscore(); }
void ClassicGameModeContainer::PlayButtonClicked() {
    InterludeNormalModesManager::GamemodeToShow = Gamemode::Classic;
    InterludeNormalModesManager::DestinationScene = Scenes::ClassicGameMode;
    GameModeContainer::PlayButtonClicked();
}

void SandboxGameModeContainer::PlayButtonClicked() { SandboxManager::StartSandboxScene(Scenes::Menu, true); }

int HardcoreGameModeContainer::GameModeHighscore() const { return ScoreManager::HardcoreHighscore(); }
void HardcoreGameModeContainer::PlayButtonClicked() {
    InterludeNormalModesManager::GamemodeToShow = Gamemode::Hardcore;
    InterludeNormalModesManager::DestinationScene = Scenes::HardcoreGameMode;
    GameModeContainer::PlayButtonClicked();
}

int ComboModeContainer::GameModeHighscore() const {
    return DataManager::LoadInt(DataManagerKeys::COMBO_MODE_HIGHEST_COMBO);
}

// --- locks

void LockedGameModeContainer::OnStarted() {
    GameModeContainer::OnStarted();
    KeepUpToDate(this, &LockedGameModeContainer::CheckLocked);
}

bool LockedGameModeContainer::IsLocked() const {
    return PlayerLevelManager::Instance()->CurrentLevel() < minLevelToPlay;
}

void LockedGameModeContainer::CheckLocked() {
    lockedOverlay->SetActive(IsLocked());
    Write(lockedText, formatLevelNotReached.With("{0}", std::to_string(minLevelToPlay)));
    startButton->SetEnabled(IsOpen());
    if (gameModeScrollView->IsGamemodeFocused(GetGamemode())) EnablePlayButtonEffects();
}

// --- the star level

void MenuManager::OnStarted() { KeepUpToDate(this, &MenuManager::UpdateLayout); }
void MenuManager::UpdateLayout() { specialLevelDisplay->SetActive(SpecialLevelManager::Instance()->IsOpen()); }

}  // namespace Zandrel
