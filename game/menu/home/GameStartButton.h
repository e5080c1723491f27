#pragma once

#include "engine/Controls.h"
#include "game/collection/RewardType.h"
#include "game/foundation/Scenes.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Begins the round, once everything is settled that comes before: an ended window of star days, the advertisement that
/// pays for a doubled currency, else a connection.
class GameStartButton : public Component {
public:
    struct ButtonStyle {
        Ref<Picture> buttonSprite, pressedSprite, wingLeftSprite, wingRightSprite;
        Colour textColor;
        RECORD_FIELDS(ButtonStyle, buttonSprite, pressedSprite, wingLeftSprite, wingRightSprite, textColor)
    };
    void SetDestinationGamemodeAndScene(Gamemode gamemode, Scenes scene);
    void SetButtonStyle(const ButtonStyle& style);
    void SetButtonActive(bool active) { object->Find<Button>()->SetEnabled(active); }
    void StartButtonClicked();

private:
    bool IsNormalMode() const {
        return destinationGamemode == Gamemode::Classic || destinationGamemode == Gamemode::Hardcore;
    }
    void StartGame();
    void ShowDoubleCurrencyInterstitial();
    void ShowDoubleCurrencyAdErrorPopup();
    void OnInterstitialOver();
    void GoToGamemodeScene();

    bool playClickSound = false;
    Ref<Image> buttonImage, wingLeftImage, wingRightImage;
    Ref<UIPopup> specialXPPopup, adErrorPopup;
    EDITOR_FIELDS(GameStartButton, Component, playClickSound, buttonImage, wingLeftImage, wingRightImage,
                  specialXPPopup, adErrorPopup)
    OPERATIONS(SetButtonActive, StartButtonClicked)
    Gamemode destinationGamemode{};
    Scenes destinationGameScene{};
};

}  // namespace Zandrel
