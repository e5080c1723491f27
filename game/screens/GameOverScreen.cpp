#include "game/screens/GameOverScreen.h"

#include "engine/Scenes.h"
#include "game/economy/Currencies.h"
#include "game/economy/PlayerLevelManager.h"
#include "game/economy/SpecialLevelManager.h"
#include "game/economy/WeaponCustomization.h"
#include "game/economy/WeaponData.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/DisplayManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/menu/InterludeNormalModesManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/monetization/AdManager.h"
#include "game/round/RespawnManager.h"
#include "game/screens/AdButtonRespawn.h"
#include "game/screens/CountdownOverlay.h"
#include "game/screens/GameOverScreenEffects.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(GameOverScreen);

// --- set-up

bool GameOverScreen::ShowSpecialLevelDisplay() const {
    return ShowLevelDisplay() && PlayerLevelManager::Instance()->CurrentLevel() >= SpecialLevelManager::Instance()->MinimumSpawnPlayerLevel();
}

void GameOverScreen::OnCreated() {
    UIPopup::OnCreated();
    engine::Scenes::onUnloaded.Add(this, &GameOverScreen::OnSceneUnloaded);
    SceneFadeManager::willFadeToScene.Add(this, &GameOverScreen::WillFadeToScene);
    currentScene = static_cast<Scenes>(engine::Scenes::ActiveIndex());
    gamemode = GameManager::ActiveGamemode;
    challengeRewardButton->SetActive(false);
    challengeCompleteTitle->object->SetActive(false);
    challengeInfoContainer->SetActive(false);
    std::string reason;
    for (const GameOverReasonData& each : gameOverReasonLocalized) {
        if (each.reason == GameManager::gameOverReason) reason = each.text.Value();
    }
    LanguageTextFixer::SetTextLanguageAware(reasonLabel, reason);
    if (gamemode == Gamemode::ComboMode) adRespawnButton->ForceDisableExtraReward();
    DataManager::SaveSavefile();
}

// --- from stage to stage

void GameOverScreen::NextState() {
    if (activeStateIndex < States().size()) SetState(States()[activeStateIndex]);
}

void GameOverScreen::SetState(const GameOverScreenStateData& state) {
    CLogger::Log("Set State: " + std::string(NameOf(state.type)));
    if (currentState == State::AdRespawn) isTryingToRespawn = false;  // it came to nothing
    currentState = state.type;
    activeStateIndex++;
    if (state.type == State::AdRespawn && !(RespawnManager::Instance() && RespawnManager::Instance()->CanAdRespawn())) return NextState();
    stateNumber++;
    if (state.type == State::Navigation) EnterNavigation();
    ShowObjects(state);
    skipButton->SetActive(false);
    OnStateChanged.Raise(state.type);
    if (state.type == State::InterstitialAd && !isTryingToRespawn) TryInterstitial();
}

void GameOverScreen::ShowObjects(const GameOverScreenStateData& state) {
    for (const GameOverScreenStateData& other : States()) {
        if (other.type == state.type) continue;
        for (const ObjectDelay& each : other.objects) each.obj->SetActive(false);
    }
    for (const ObjectDelay& each : state.objects) {
        ExtensionMethods::CallAfterDelay(
            this,
            [this, obj = each.obj, number = stateNumber] {
                if (obj && number == stateNumber) obj->SetActive(true);
            },
            each.delay);
    }
}

void GameOverScreen::TryInterstitial() {
    if (gameOverScreenPopupHandler->PopupShown()) return NextState();
    AwaitAd([this] { NextState(); });
}

/// The manager of advertisements answers in any case, at once if none is due.
void GameOverScreen::AwaitAd(std::function<void()> then) {
    adStateFinishedAction = std::move(then);
    ShowInterstitialAdManager::OnWatchedOrFailed.Add(this, &GameOverScreen::OnAdStateFinished);
    OnAdState.Raise();
}

void GameOverScreen::OnAdStateFinished() {
    ShowInterstitialAdManager::OnWatchedOrFailed.Remove(this, &GameOverScreen::OnAdStateFinished);
    if (std::function<void()> then = std::exchange(adStateFinishedAction, nullptr)) then();
}

// --- the ways out

Ref<WeaponData> GameOverScreen::GetActionWeapon() const {
    auto find = [](const WeaponPathOrderData& path, int level) -> Ref<WeaponData> {
        for (Ref<WeaponData> weapon : path.Order()) {
            bool canBuy = weapon->RequiredPlayerLevel() <= level && weapon->ItemPrice() <= GoldManager::Instance()->Value();
            if (!weapon->IsUnlocked() && canBuy) return weapon;
        }
        return {};
    };
    Ref<WeaponData> weapon = find(*defaultWeaponPathOrderData, PlayerLevelManager::Instance()->CurrentLevel());
    return weapon ? weapon : find(*specialWeaponPathOrderData, SpecialLevelManager::Instance()->CurrentLevel());
}

void GameOverScreen::EnterNavigation() {
    Ref<WeaponData> levelUp = gameOverScreenEffects->OpenWeaponPath();
    if (levelUp) MenuScreenTabManager::OpenSuitableWeaponPathFromAnywhere(levelUp);
    navigationButtonsActionWeapon = GetActionWeapon();
}

void GameOverScreen::Leave(Scenes target) {
    if (std::exchange(leaving, true)) return;
    auto go = [target] { SceneFadeManager::Instance()->FadeToScene(target); };
    bool adIsDue = gameOverScreenPopupHandler->PopupShown() && !gameOverScreenPopupHandler->PreventInterstitial();
    adIsDue ? AwaitAd(go) : go();
}

void GameOverScreen::Menu() { Leave(Scenes::Menu); }

void GameOverScreen::Restart() {
    if (gamemode == Gamemode::ComboMode || gamemode == Gamemode::Challenge) return Leave(currentScene);
    InterludeNormalModesManager::GamemodeToShow = gamemode;
    InterludeNormalModesManager::DestinationScene = currentScene;
    Leave(Scenes::Interlude_NormalModes);
}

/// A reward that arrives when the player has left already brings nothing back.
void GameOverScreen::Respawn() {
    if (GameManager::GameEnded || SceneFadeManager::currentlyFading) return;
    CLogger::Log("AD RESPAWN");
    Close();
    Ref<CountdownOverlay> countdown = DisplayManager::Instance()->CreatePopup<CountdownOverlay>(PopupsUI::Type::Countdown);
    countdown->object->Find<Animator>()->SetRealTime(false);
    countdown->onCountdownCompleted.Add(Always([mode = gamemode] {
        if (mode == Gamemode::Classic || mode == Gamemode::Hardcore) RespawnManager::Instance()->SetupRespawnWeapon();
        GameManager::Instance()->GameRespawn();
    }));
}

void GameOverScreen::WillFadeToScene(Scenes) {
    GameManager::Instance()->GameEnd();
    closeHandler->Dismiss();
    OnGameOverScreenDismiss.Raise();
}

void GameOverScreen::OnSceneUnloaded(int buildIndex) {
    if (buildIndex == static_cast<int>(currentScene)) DisplayManager::Instance()->RemoveAllPopups();
}

}  // namespace Zandrel
