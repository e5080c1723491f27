#include "game/menu/gameover/GameOverScreen.h"

#include "engine/Scenes.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPathOrderData.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/gameover/AdButtonRespawn.h"
#include "game/menu/gameover/GameOverScreenEffects.h"
#include "game/menu/gameover/GameOverScreenPopupHandler.h"
#include "game/menu/home/InterludeNormalModesManager.h"
#include "game/menu/rewards/BalancesRow.h"
#include "game/menu/rewards/CurrencyDisplay.h"
#include "game/menu/rewards/CurrencyRewardPopup.h"
#include "game/round/ChallengeModes.h"
#include "game/round/CountdownOverlay.h"
#include "game/round/IngameStatsManager.h"
#include "game/round/RespawnManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(GameOverScreen);

// --- set-up

bool GameOverScreen::ShowSpecialLevelDisplay() const {
    return ShowLevelDisplay() && SpecialLevelManager::Instance()->IsOpen();
}

void GameOverScreen::OnCreated() {
    challenge = GameManager::Instance()->ActiveChallenge();
    UIPopup::OnCreated();
    SceneFadeManager::willFadeToScene.Add(this, &GameOverScreen::WillFadeToScene);
    currentScene = static_cast<Scenes>(engine::Scenes::ActiveIndex());
    gamemode = GameManager::ActiveGamemode;
    std::string reason;
    for (const GameOverReasonData& each : gameOverReasonLocalized) {
        if (each.reason == GameManager::gameOverReason) reason = each.text.Value();
    }
    Write(reasonLabel, reason);
    if (gamemode == Gamemode::None || gamemode == Gamemode::Sandbox)
        throw ProgramError("Game over logic for mode " + std::string(NameOf(gamemode)) + " is not implemented!");
    if (gamemode == Gamemode::ComboMode || challenge) adRespawnButton->ForceDisableExtraReward();
    if (challenge) SetUpChallengeMode();
    DataManager::SaveSavefile();
}

// --- dares

bool GameOverScreen::IsChallengeWon() const { return challenge && challenge->IsWon(); }

void GameOverScreen::SetUpChallengeMode() {
    constexpr Colour kWon{0, 1, 0}, kLost{1, 0, 0};
    bool won = IsChallengeWon();
    float progress = challenge->Progress();
    challengeInfoContainer->SetActive(true);
    challengeCompleteTitle->object->SetActive(won);
    gameOverTitle->object->SetActive(!won);
    challengeRemainigProgressText->SetColour(won ? kWon : kLost);
    Write(challengeRemainigProgressText,
          won ? challenge->GetCompletedProgressText() : challenge->GetRemainingProgressText());
    Write(progressBarText, std::to_string(RoundDown(progress * 100)) + "%");
    progressBar->fill = progress;
    if (!won) progressBar->picture = lostProgressBar;
    gameOverScreenEffects->HideScore();
    bool pays = GameManager::Instance()->AllowChallengeReward();
    if (won && pays) ShowInitialReward();
    challengeRewardsClaimed->SetActive(won && !pays);
}

/// It has been paid already; the balances count up with its popup.
void GameOverScreen::ShowInitialReward() {
    int gold = ChallengeManager::Instance()->ApplyGoldMultiplier(challenge->Entry()->goldReward);
    challengeRewards->SetActive(true);
    Write(challengeGoldText, ExtensionMethods::FormatWithSeparators(gold));
    Write(challengeTokenText, ExtensionMethods::FormatWithSeparators(challenge->Entry()->tokenReward));
    BalancesRow::AbilityTokens()->FreezeDisplay(IngameStatsManager::Instance()->GameStartTokens, this);
    BalancesRow::Gold()->FreezeDisplay(IngameStatsManager::Instance()->GameStartGold, this);
}

void GameOverScreen::ChallengeRewardPressed() {
    const ChallengeEntry& entry = *challenge->Entry();
    Ref<CurrencyRewardPopup> popup =
        DisplayManager::Instance()->CreatePopup<CurrencyRewardPopup>(PopupsUI::Type::CurrencyReward);
    if (!popup) return NextState();
    popup->Initialize(true)
        ->SetAbilityToken(entry.tokenReward, 0)
        ->SetGold(ChallengeManager::Instance()->ApplyGoldMultiplier(entry.goldReward), 0);
    popup->OnPopupCompleted.Add(For(this, [this] { NextState(); }));
    popup->OnDoubled.Add(For(this, [this] { challengeRewardAdShown = true; }));
}

// --- from stage to stage

const std::vector<GameOverScreen::GameOverScreenStateData>& GameOverScreen::States() const {
    if (!challenge) return stateDataClassic;
    return IsChallengeWon() ? stateDataChallengeWon : stateDataChallengeLost;
}

bool GameOverScreen::IsPassedOver(State type) const {
    if (type == State::ChallengeReward) return !GameManager::Instance()->AllowChallengeReward();
    bool canRespawn = RespawnManager::Instance() && RespawnManager::Instance()->CanAdRespawn();
    return type == State::AdRespawn && (IsChallengeWon() || !canRespawn);
}

void GameOverScreen::NextState() {
    if (activeStateIndex < States().size()) SetState(States()[activeStateIndex]);
}

void GameOverScreen::SetState(const GameOverScreenStateData& state) {
    CLogger::Log("Set State: " + std::string(NameOf(state.type)));
    if (currentState == State::AdRespawn) isTryingToRespawn = false;  // it came to nothing
    currentState = state.type;
    activeStateIndex++;
    if (IsPassedOver(state.type)) return NextState();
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
            [this, obj = each.obj, index = activeStateIndex] {
                if (obj && index == activeStateIndex) obj->SetActive(true);
            },
            each.delay);
    }
}

void GameOverScreen::TryInterstitial() {
    if (IsDeferred()) return NextState();
    AwaitAd([this] { NextState(); });
}

/// After a popup, and after a dare, it only comes when the player leaves.
bool GameOverScreen::IsDeferred() const { return gameOverScreenPopupHandler->PopupShown() || challenge; }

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
            bool canBuy =
                weapon->RequiredPlayerLevel() <= level && weapon->ItemPrice() <= GoldManager::Instance()->Value();
            if (!weapon->IsUnlocked() && canBuy) return weapon;
        }
        return {};
    };
    Ref<WeaponData> weapon = find(*defaultWeaponPathOrderData, PlayerLevelManager::Instance()->CurrentLevel());
    return weapon ? weapon : find(*specialWeaponPathOrderData, SpecialLevelManager::Instance()->CurrentLevel());
}

void GameOverScreen::EnterNavigation() {
    if (gamemode != Gamemode::Classic && gamemode != Gamemode::Hardcore) return;  // there one plays for other things
    Ref<WeaponData> levelUp = gameOverScreenEffects->OpenWeaponPath();
    if (levelUp) MenuScreenTabManager::OpenSuitableWeaponPathFromAnywhere(levelUp);
    navigationButtonsActionWeapon = GetActionWeapon();
}

void GameOverScreen::Leave(Scenes target) {
    if (std::exchange(leaving, true)) return;
    auto go = [target] { SceneFadeManager::Instance()->FadeToScene(target); };
    bool adIsDue = IsDeferred() && !gameOverScreenPopupHandler->PreventInterstitial() && !challengeRewardAdShown;
    adIsDue ? AwaitAd(go) : go();
}

void GameOverScreen::Menu() { Leave(Scenes::Menu); }

void GameOverScreen::Restart() {
    bool isNewDay = challenge && ChallengeManager::GetChallengeDay() != ChallengeManager::Instance()->ChallengeDay();
    if (isNewDay) return Leave(Scenes::Interlude_ChallengeModes);  // with another dare
    if (gamemode == Gamemode::ComboMode || challenge) return Leave(currentScene);
    InterludeNormalModesManager::GamemodeToShow = gamemode;
    InterludeNormalModesManager::DestinationScene = currentScene;
    Leave(Scenes::Interlude_NormalModes);
}

/// A reward that arrives when the player has left already brings nothing back.
void GameOverScreen::Respawn() {
    if (GameManager::GameEnded || SceneFadeManager::currentlyFading) return;
    CLogger::Log("AD RESPAWN");
    Close();
    DisplayManager::Instance()->RemoveAllPopups();  // a late reward may find an offer above it
    auto countdown = CountdownOverlay::Before(Always([mode = gamemode, challenge = challenge] {
        if (challenge) challenge->OnRespawn();
        if (mode == Gamemode::Classic || mode == Gamemode::Hardcore) RespawnManager::Instance()->SetupRespawnWeapon();
        GameManager::Instance()->GameRespawn();
    }));
    if (countdown) countdown->object->Find<Animator>()->SetRealTime(false);
}

void GameOverScreen::WillFadeToScene(Scenes) {
    if (challenge) {
        std::string name(NameOf(currentScene));
        std::transform(name.begin(), name.end(), name.begin(),
                       [](char c) { return static_cast<char>(std::tolower(c)); });
        Analytics::LogCustomEvent("c_" + name, {{"status", std::string(IsChallengeWon() ? "True" : "False")}});
    }
    closeHandler->Dismiss();
    OnGameOverScreenDismiss.Raise();
}

}  // namespace Zandrel
