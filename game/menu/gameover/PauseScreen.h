#pragma once

#include "game/foundation/popups/UIPopup.h"
#include "game/menu/ads/ShowInterstitialAdManager.h"

namespace Zandrel {

/// The paused round: go on, or leave for the menu.
class PauseScreen : public UIPopup {
public:
    static inline StaticEvent<>& OnHomeButtonClicked = ShowInterstitialAdManager::OnHomeButtonClicked;
    static inline StaticEvent<> OnPauseScreenAppeared;
    void GameResume();
    void Menu();

    bool ShowGoldDisplay() const override { return true; }
    bool ShowAbilityTokens() const override;
    bool ShowEvolutionTokens() const override;
    bool ShowMultiplierDisplay() const override { return true; }
    bool ShowLevelDisplay() const override;
    bool ShowSpecialLevelDisplay() const override;
    bool ShowShopButton() const override { return false; }
    bool ShowMultiplierMoreButton() const override { return true; }

protected:
    void OnCreated() override;
    bool blockInput = false;

private:
    void OnAdStateFinished();

    Ref<Sound> pauseSound;
    EDITOR_FIELDS(PauseScreen, UIPopup, pauseSound)
    OPERATIONS(GameResume, Menu)
};

}  // namespace Zandrel
