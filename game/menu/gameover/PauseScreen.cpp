#include "game/menu/gameover/PauseScreen.h"

#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(PauseScreen);

namespace {
bool IsMode(Gamemode mode) { return GameManager::ActiveGamemode == mode; }
}  // namespace

bool PauseScreen::ShowAbilityTokens() const { return IsMode(Gamemode::Challenge); }
bool PauseScreen::ShowEvolutionTokens() const { return IsMode(Gamemode::ComboMode); }
bool PauseScreen::ShowLevelDisplay() const { return !IsMode(Gamemode::Challenge) && !IsMode(Gamemode::ComboMode); }
bool PauseScreen::ShowSpecialLevelDisplay() const {
    return ShowLevelDisplay() && SpecialLevelManager::Instance()->IsOpen();
}

void PauseScreen::OnCreated() {
    UIPopup::OnCreated();
    Sounds()->PlayAudioClip(pauseSound);
    OnPauseScreenAppeared.Raise();
    DataManager::SaveSavefile();
}

/// What it has held goes on by itself.
void PauseScreen::GameResume() {
    if (!blockInput) Close();
}

void PauseScreen::Menu() {
    if (std::exchange(blockInput, true)) return;
    ShowInterstitialAdManager::OnWatchedOrFailed.Add(this, &PauseScreen::OnAdStateFinished);
    OnHomeButtonClicked.Raise();
}

void PauseScreen::OnAdStateFinished() {
    ShowInterstitialAdManager::OnWatchedOrFailed.Remove(this, &PauseScreen::OnAdStateFinished);
    Close();
    SceneFadeManager::Instance()->FadeToScene(Scenes::Menu);
}

}  // namespace Zandrel
