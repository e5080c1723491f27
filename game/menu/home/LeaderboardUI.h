#pragma once

#include "engine/Controls.h"
#include "game/foundation/online/GameServicesManager.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

class WeaponCustomization;
class WeaponUpgradePopup;

/// One place of a board.
class LeaderboardUIEntry : public Component {
public:
    using Score = services::Leaderboards::Score;
    void ShowRank(int64_t rank);
    void RenderEmpty(bool renderRankEmpty, bool renderMetaData);
    void RenderScore(const Score& score, bool renderRankEmptyIfNull, bool renderMetaData);
    void WeaponInfoButton();

protected:
    void OnCreated() override;

private:
    void ShowWeapon(const std::string& tag);
    Colour GetTextColorForRank(int64_t rank) const;
    Ref<Picture> GetMedalForRank(int64_t rank) const;

    Ref<Image> rankMedal;
    Ref<Label> rankNumberText;
    float top10MaxFontSize = 0, defaultMaxFontSize = 0, top10TextYPos = 0, defaultTextYPos = 0;
    Ref<Label> playerNameText, scoreText;
    Ref<Image> weaponIconImage;
    Ref<Button> weaponInfoButton;
    Ref<Label> unknownWeaponText;
    Ref<Picture> rank1Medal, rank2Medal, rank3Medal, rankTop10Medal;
    Colour rank1TextColor, rank2TextColor, rank3TextColor, rankTop10TextColor, defaultTextColor;
    Ref<WeaponUpgradePopup> weaponUpgradePopupTemplate;
    EDITOR_FIELDS(LeaderboardUIEntry, Component, rankMedal, rankNumberText, top10MaxFontSize, defaultMaxFontSize,
                  top10TextYPos, defaultTextYPos, playerNameText, scoreText, weaponIconImage, weaponInfoButton,
                  unknownWeaponText, rank1Medal, rank2Medal, rank3Medal, rankTop10Medal, rank1TextColor, rank2TextColor,
                  rank3TextColor, rankTop10TextColor, defaultTextColor, weaponUpgradePopupTemplate)
    OPERATIONS(WeaponInfoButton)
    Ref<WeaponCustomization> renderedHighscoreWeapon;
    float initialWeaponIconImageRotation = 0;
};

/// One board: the best, and the player's own place.
class LeaderboardUI : public Component {
public:
    using LeaderboardData = GameServicesManager::LeaderboardData;
    void Initialize(const LeaderboardData& data, bool setLeaderboardName);
    void ReauthenticateButton() { GameServicesManager::Instance()->AttemptToReauthenticate(); }
    void ShowAllButton() { GameServicesManager::Instance()->ShowLeaderboard(leaderboardType); }

private:
    void SetupHeadings(const LeaderboardData& data, bool setLeaderboardName);
    void RenderLeaderboard();
    void Render(const GameServicesManager::LoadLeaderboardResult& result);
    void OnAuthStatusChange(GameServicesManager::State state);

    Ref<Label> leaderboardName;
    LocalizedString genericLeaderboardName;
    Ref<Label> valueText, metadataText;
    std::vector<Ref<LeaderboardUIEntry>> topScoreEntires;
    Ref<LeaderboardUIEntry> playerScoreEntry;
    Ref<Object> loadingOverlay, notAuthenticatedOverlay;
    EDITOR_FIELDS(LeaderboardUI, Component, leaderboardName, valueText, metadataText, topScoreEntires, playerScoreEntry,
                  loadingOverlay, notAuthenticatedOverlay, genericLeaderboardName)
    OPERATIONS(ReauthenticateButton, ShowAllButton)
    GameServicesManager::LeaderboardType leaderboardType{};
    bool hasMetaData = false;
    Routine waiting;
};

class LeaderboardSwitchButton : public Component {
public:
    Ref<Button> GetButton() const { return button; }
    Ref<Image> ButtonImage() const { return buttonImage; }
    Ref<Label> ButtonText() const { return buttonText; }

private:
    Ref<Button> button;
    Ref<Image> buttonImage;
    Ref<Label> buttonText;
    EDITOR_FIELDS(LeaderboardSwitchButton, Component, button, buttonImage, buttonText)
};

/// All boards, one tab for each.
class LeaderboardsOverviewPopup : public UIPopup {
protected:
    void OnStarted() override;

private:
    void Show(size_t index);

    Ref<LeaderboardUI> leaderboard;
    Ref<Object> buttonContainer;
    Ref<LeaderboardSwitchButton> leaderboardSwitchButtonTemplate;
    Colour inactiveTabColor;
    Ref<Picture> firstLeaderboardSwitchButtonSprite, defaultLeaderboardSwitchButtonSprite,
        lastLeaderboardSwitchButtonSprite;
    EDITOR_FIELDS(LeaderboardsOverviewPopup, UIPopup, leaderboard, buttonContainer, leaderboardSwitchButtonTemplate,
                  inactiveTabColor, firstLeaderboardSwitchButtonSprite, defaultLeaderboardSwitchButtonSprite,
                  lastLeaderboardSwitchButtonSprite)
    std::vector<Ref<LeaderboardSwitchButton>> switchButtons;
};

}  // namespace Zandrel
