#include "game/round/sandbox/SandboxManager.h"

#include "engine/App.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/CountdownOverlay.h"
#include "game/round/GameManager.h"
#include "game/round/sandbox/BoxSpawnManagerSandbox.h"
#include "game/round/sandbox/SandboxWeaponManager.h"
#include "services/Ads.h"

namespace Zandrel {

COMPONENT(SandboxManager);

namespace {
Ref<SandboxSessionStateManager> Session() { return SandboxSessionStateManager::Instance(); }
}  // namespace

// --- in and out

void SandboxManager::StartSandboxScene(Ref<WeaponData> weapon, Scenes previous) {
    SandboxWeaponManager::PreSceneSelectedWeapon = weapon;
    EnterScene(previous, false);
}

void SandboxManager::StartSandboxScene(Scenes previous, bool withSettings) {
    SandboxWeaponManager::PreSceneSelectedWeapon = Ref<WeaponData>();
    EnterScene(previous, withSettings);
}

void SandboxManager::EnterScene(Scenes previous, bool withSettings) {
    if (SceneFadeManager::Instance()->FadeToScene(Scenes::SandboxScene)) Begin(previous, withSettings);
}

void SandboxManager::Begin(Scenes previous, bool withSettings) {
    isFromGameModeSelection = withSettings;
    if (previous != Scenes::SandboxScene) previousScene = previous;
    SandboxModeActive = true;
    OnSandboxModeStart.Raise();
}

void SandboxManager::OnCreated() {
    Singleton::OnCreated();
    SceneFadeManager::willFadeToScene.Add(this, &SandboxManager::WillFadeToScene);
    if (!SandboxModeActive) Begin(Scenes::Menu, true);  // the game started with a link to here
    Run(1);
}

void SandboxManager::OnStarted() {
    if (isFromGameModeSelection) BeginChangingSettings();
    LoadSandboxSettings();
    if (!isFromGameModeSelection) return;
    Session()->ActiveTabIndex = 0;
    GamePauseWithSettingScreen();
}

void SandboxManager::CloseSandboxScene() { SceneFadeManager::Instance()->FadeToScene(previousScene); }

/// Popups lead out as well: to the shop, the path, or in again to try a weapon.
void SandboxManager::WillFadeToScene(Scenes) {
    SaveSandboxSettings();
    OnSandboxClosed.Raise();
    BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other);
    SandboxModeActive = SandboxModePaused = GameManager::IsPaused = false;
    Clock::SetTimeScale(1);
    Sounds()->StopAllGameplaySounds();
}

void SandboxManager::OnDisposed() { GameManager::ActiveGamemode = Gamemode::None; }

// --- pause

void SandboxManager::Run(float timeScale) {
    SandboxModePaused = true;
    GameManager::IsPaused = false;
    Clock::SetTimeScale(timeScale);
    if (!App::HasFocus()) GamePauseWithPauseScreen();
}

void SandboxManager::GamePause() {
    if (!SandboxModePaused) return;
    SandboxModePaused = false;
    GameManager::IsPaused = true;
    Clock::SetTimeScale(0);
}

/// As a round does, it waits while anything lies over it.
void SandboxManager::OnFrame() {
    if (DisplayManager::Instance()->IsPopupShowing()) return GamePause();
    if (GameManager::IsPaused) CountdownOverlay::Before(For(this, [this] { GameResume(); }));
}

void SandboxManager::GamePauseWithPauseScreen() {
    GamePause();
    activePauseScreen = DisplayManager::Instance()->CreatePopup(pauseScreen);
}

void SandboxManager::BeginChangingSettings() {
    SandboxWeaponManager::Instance()->BeginChoosingWeapons();
    BoxSpawnManagerSandbox::Instance()->SetChangingSettings(true);
}

void SandboxManager::GamePauseWithSettingScreen() {
    GamePause();
    BeginChangingSettings();
    activeSettingScreen = DisplayManager::Instance()->CreatePopup(settingScreen);
}

void SandboxManager::GameResume() {
    if (Ref<UIPopup> pause = std::exchange(activePauseScreen, {})) pause->Close();
    if (Ref<UIPopup> settings = std::exchange(activeSettingScreen, {})) settings->Close();
    Run(Session()->SandboxTimeScale);
    SandboxWeaponManager::Instance()->EndChoosingWeapons();
    BoxSpawnManagerSandbox::Instance()->SetChangingSettings(false);
}

void SandboxManager::OnAppFocused(bool focus) {
    using services::Ads;
    bool adIsShowing = Ads::IsShowing(Ads::Kind::Rewarded) || Ads::IsShowing(Ads::Kind::Interstitial);
    if (pauseOnFocus && !focus && SandboxModePaused && !adIsShowing) GamePauseWithPauseScreen();
}

// --- choices

void SandboxManager::NotifyBoxCustomizationSelected(Ref<BoxCustomization> skin) {
    Session()->SelectedSandboxBoxCustomizations[skin->GetBoxData()->Id()] = skin;
    OnNewBoxCustomizationSelected.Raise(skin);
}

void SandboxManager::NotifyBackgroundCustomizationSelected(Ref<BackgroundCustomization> scenery) {
    Session()->SelectedSandboxBackgroundCustomization = scenery;
    OnNewBackgroundCustomizationSelected.Raise(scenery);
}

void SandboxManager::SetSandboxTimeScale(float scale) {
    Session()->SandboxTimeScale = scale;
    if (SandboxModePaused) Clock::SetTimeScale(scale);
}

void SandboxManager::SetSandboxBoxScale(float scale) { BoxSpawnManager::Instance()->BoxSizeMultiplier = scale; }

}  // namespace Zandrel
