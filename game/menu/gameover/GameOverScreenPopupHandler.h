#pragma once

#include "game/menu/gameover/GameOverScreen.h"

namespace Zandrel {

class AdSkipLevelManager;
class AdWeaponOfferPopup;

/// What is offered after a round, before the player goes on.
class GameOverScreenPopupHandler : public Component {
public:
    bool PopupShown() const { return popupShown; }
    bool PreventInterstitial() const { return preventInterstitial; }

protected:
    void OnCreated() override { GameOverScreen::OnStateChanged.Add(this, &GameOverScreenPopupHandler::OnStateChanged); }

private:
    void OnStateChanged(GameOverScreen::State state);
    enum class Popup { SpecialXp, PremiumPathOffer, Misc };
    void TryShowPopups();
    Ref<UIPopup> CreateMiscPopup();

    int popupTimeout = 1;
    Ref<GameOverScreenEffects> gameOverScreenEffects;
    Ref<GameOverScreen> gameOverScreen;
    Ref<AdSkipLevelManager> adSkipLevelManager;
    Ref<UIPopup> premiumPathGiftPopup;
    Ref<AdWeaponOfferPopup> adWeaponPopup;
    Ref<UIPopup> specialXPPopup;
    EDITOR_FIELDS(GameOverScreenPopupHandler, Component, popupTimeout, gameOverScreenEffects, gameOverScreen,
                  adSkipLevelManager, premiumPathGiftPopup, adWeaponPopup, specialXPPopup)
    static inline PerRun<int> timeoutCounter = 0;  // of rounds without such an offer
    std::vector<Popup> popupsToShow;
    bool popupShown = false, preventInterstitial = false;
};

}  // namespace Zandrel
