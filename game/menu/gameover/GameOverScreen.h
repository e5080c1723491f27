#pragma once

#include "engine/Controls.h"
#include "game/collection/RewardType.h"
#include "game/foundation/Scenes.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/foundation/widgets/Appearing.h"
#include "game/menu/ads/ShowInterstitialAdManager.h"
#include "game/round/GameManager.h"

namespace Zandrel {

class AdButtonRespawn;
class ChallengeModeBase;
class GameOverScreenEffects;
class GameOverScreenPopupHandler;
class WeaponData;
class WeaponPathOrderData;

/// The end of a round, stage by stage. It shows and hides what belongs to a stage; who does the work of a stage calls
/// NextState when it is done.
class GameOverScreen : public UIPopup {
public:
    enum class State { Score, AdRespawn, Animations, Popups, InterstitialAd, Navigation, ChallengeReward, None };
    static inline StaticEvent<>& OnAdState = ShowInterstitialAdManager::OnAdState;
    static inline StaticEvent<> OnGameOverScreenDismiss;
    static inline StaticEvent<State> OnStateChanged;

    State CurrentState() const { return currentState; }
    void NextState();
    void AppearAnimationCompleted() { NextState(); }
    void AdButtonRespawnPressed() { isTryingToRespawn = true; }
    /// Back into the same round.
    void Respawn();
    void Restart();
    void Menu();
    void ChallengeRewardPressed();
    /// The weapon that the player could get now; the buttons point to it.
    Ref<WeaponData> NavigationButtonsActionWeapon() const { return navigationButtonsActionWeapon; }

    bool ShowGoldDisplay() const override { return !challenge || IsChallengeWon(); }
    bool ShowAbilityTokens() const override { return IsChallengeWon(); }
    bool ShowEvolutionTokens() const override { return gamemode == Gamemode::ComboMode; }
    bool ShowMultiplierDisplay() const override {
        return gamemode == Gamemode::Classic || gamemode == Gamemode::Hardcore;
    }
    bool ShowLevelDisplay() const override {
        return gamemode != Gamemode::ComboMode && gamemode != Gamemode::Challenge;
    }
    bool ShowSpecialLevelDisplay() const override;
    bool ShowShopButton() const override { return false; }
    bool ShowRespawnKeysDisplay() const override { return true; }

protected:
    void OnCreated() override;

private:
    struct ObjectDelay {
        Ref<Object> obj;
        float delay = 0;
        RECORD_FIELDS(ObjectDelay, obj, delay)
    };
    struct GameOverScreenStateData {
        State type{};
        std::vector<ObjectDelay> objects;
        RECORD_FIELDS(GameOverScreenStateData, type, objects)
    };
    struct GameOverReasonData {
        GameManager::GameOverReason reason{};
        LocalizedString text;
        RECORD_FIELDS(GameOverReasonData, reason, text)
    };
    const std::vector<GameOverScreenStateData>& States() const;
    bool IsChallengeWon() const;
    void SetUpChallengeMode();
    void ShowInitialReward();
    bool IsPassedOver(State type) const;
    void SetState(const GameOverScreenStateData& state);
    void ShowObjects(const GameOverScreenStateData& state);
    void EnterNavigation();
    void TryInterstitial();
    bool IsDeferred() const;
    void Leave(Scenes target);
    void AwaitAd(std::function<void()> then);
    void OnAdStateFinished();
    void WillFadeToScene(Scenes);
    Ref<WeaponData> GetActionWeapon() const;

    Ref<Label> reasonLabel;
    Ref<Object> skipButton;
    Ref<Image> gameOverTitle;
    Ref<AdButtonRespawn> adRespawnButton;
    Ref<GameOverScreenEffects> gameOverScreenEffects;
    Ref<GameOverScreenPopupHandler> gameOverScreenPopupHandler;
    Ref<CloseHandler> closeHandler;
    Ref<WeaponPathOrderData> defaultWeaponPathOrderData, specialWeaponPathOrderData;
    Ref<Image> challengeCompleteTitle;
    Ref<Object> challengeInfoContainer;
    Ref<Label> challengeRemainigProgressText;
    Ref<Image> progressBar;
    Ref<Picture> lostProgressBar;
    Ref<Label> progressBarText;
    Ref<Object> challengeRewards, challengeRewardsClaimed;
    Ref<Label> challengeGoldText, challengeTokenText;
    std::vector<GameOverReasonData> gameOverReasonLocalized;
    std::vector<GameOverScreenStateData> stateDataClassic, stateDataChallengeWon, stateDataChallengeLost;
    EDITOR_FIELDS(GameOverScreen, UIPopup, reasonLabel, skipButton, gameOverTitle, adRespawnButton,
                  gameOverScreenEffects, gameOverScreenPopupHandler, closeHandler, defaultWeaponPathOrderData,
                  specialWeaponPathOrderData, challengeCompleteTitle, challengeInfoContainer,
                  challengeRemainigProgressText, progressBar, lostProgressBar, progressBarText, challengeRewards,
                  challengeRewardsClaimed, challengeGoldText, challengeTokenText, gameOverReasonLocalized,
                  stateDataClassic, stateDataChallengeWon, stateDataChallengeLost)
    OPERATIONS(NextState, AdButtonRespawnPressed, Restart, Menu, ChallengeRewardPressed)
    SHOWN(currentState)

    State currentState = State::Score;
    size_t activeStateIndex = 0;
    Ref<WeaponData> navigationButtonsActionWeapon;
    std::function<void()> adStateFinishedAction;
    Gamemode gamemode = Gamemode::None;
    Scenes currentScene{};
    Ref<ChallengeModeBase> challenge;
    bool isTryingToRespawn = false, leaving = false, challengeRewardAdShown = false;
};
ENUM_NAMES(GameOverScreen::State, Score, AdRespawn, Animations, Popups, InterstitialAd, Navigation, ChallengeReward,
           None)

}  // namespace Zandrel
