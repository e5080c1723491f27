#include "game/menu/home/LeaderboardUI.h"

#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/inventory/UpgradePanels.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(LeaderboardUIEntry);
COMPONENT(LeaderboardUI);
COMPONENT(LeaderboardSwitchButton);
COMPONENT(LeaderboardsOverviewPopup);

namespace {
constexpr int64_t kWithMedal = 10;
}  // namespace

// --- a place

void LeaderboardUIEntry::OnCreated() { initialWeaponIconImageRotation = weaponIconImage->object->LocalAngle(); }

Colour LeaderboardUIEntry::GetTextColorForRank(int64_t rank) const {
    if (rank < 1 || rank > kWithMedal) return defaultTextColor;
    return rank == 1 ? rank1TextColor : rank == 2 ? rank2TextColor : rank == 3 ? rank3TextColor : rankTop10TextColor;
}
Ref<Picture> LeaderboardUIEntry::GetMedalForRank(int64_t rank) const {
    if (rank < 1 || rank > kWithMedal) return {};
    return rank == 1 ? rank1Medal : rank == 2 ? rank2Medal : rank == 3 ? rank3Medal : rankTop10Medal;
}

void LeaderboardUIEntry::ShowRank(int64_t rank) {
    Ref<Picture> medal = GetMedalForRank(rank);
    rankMedal->visible = static_cast<bool>(medal);
    if (medal) rankMedal->picture = medal;
    rankNumberText->SetColour(GetTextColorForRank(rank));
    rankNumberText->SetFontSize(medal ? top10MaxFontSize : defaultMaxFontSize);
    Ref<Object> number = rankNumberText->object;
    number->SetAnchoredPosition({number->AnchoredPosition().x, medal ? top10TextYPos : defaultTextYPos});
    Write(rankNumberText, ExtensionMethods::FormatWithSeparators(rank));
}

void LeaderboardUIEntry::RenderEmpty(bool renderRankEmpty, bool renderMetaData) {
    Write(playerNameText, "-");
    Write(scoreText, "-");
    if (renderRankEmpty) {
        Write(rankNumberText, "-");
        rankNumberText->SetColour(defaultTextColor);
        rankMedal->visible = false;
    }
    weaponIconImage->object->SetActive(false);
    weaponInfoButton->object->SetActive(false);
    unknownWeaponText->object->SetActive(renderMetaData);
    Write(unknownWeaponText, "-");
}

void LeaderboardUIEntry::RenderScore(const Score& score, bool renderRankEmptyIfNull, bool renderMetaData) {
    RenderEmpty(renderRankEmptyIfNull, renderMetaData);
    if (score.rank == 0) return;
    ShowRank(score.rank);
    Write(playerNameText, score.player.empty() ? LocalizationSystem::GetLocalisedValue("board.you") : score.player);
    Write(scoreText, ExtensionMethods::FormatWithSeparators(score.value));
    if (renderMetaData) ShowWeapon(score.tag);
}

void LeaderboardUIEntry::ShowWeapon(const std::string& tag) {
    renderedHighscoreWeapon = {};
    for (Ref<WeaponCustomization> skin : Database::GetAllWeaponCustomizations()) {
        if (!renderedHighscoreWeapon && !tag.empty() && skin->GetLeaderboardTag().Value() == tag)
            renderedHighscoreWeapon = skin;
    }
    bool known = static_cast<bool>(renderedHighscoreWeapon);
    weaponIconImage->object->SetActive(known);
    weaponInfoButton->object->SetActive(known);
    unknownWeaponText->object->SetActive(!known);
    Write(unknownWeaponText, "???");
    if (!known) return;
    weaponIconImage->picture = renderedHighscoreWeapon->PreviewImage();
    float turned = renderedHighscoreWeapon->PreviewImageRotation();
    weaponIconImage->object->SetLocalAngle(initialWeaponIconImageRotation + turned);
    if (Ref<Shadow> shadow = weaponIconImage->object->Find<Shadow>())
        shadow->distance.x = std::copysign(shadow->distance.x, turned == 0 ? 1.0f : -1.0f);
}

void LeaderboardUIEntry::WeaponInfoButton() {
    if (!renderedHighscoreWeapon) return;
    if (Ref<WeaponUpgradePopup> popup = DisplayManager::Instance()->CreatePopup(weaponUpgradePopupTemplate)) {
        popup->Initialize(renderedHighscoreWeapon->GetWeaponData());
    }
}

// --- a board

void LeaderboardUI::SetupHeadings(const LeaderboardData& data, bool setLeaderboardName) {
    Write(leaderboardName, setLeaderboardName ? data.localizedName : genericLeaderboardName);
    Write(valueText, data.localizedValueName);
    metadataText->object->SetActive(data.hasMetaData);
    if (data.hasMetaData) Write(metadataText, data.localizedMetaDataName);
}

void LeaderboardUI::Initialize(const LeaderboardData& data, bool setLeaderboardName) {
    leaderboardType = data.type;
    hasMetaData = data.hasMetaData;
    SetupHeadings(data, setLeaderboardName);
    for (size_t i = 0; i < topScoreEntires.size(); i++) {
        topScoreEntires[i]->RenderEmpty(false, hasMetaData);
        topScoreEntires[i]->ShowRank(static_cast<int64_t>(i) + 1);
    }
    playerScoreEntry->RenderEmpty(true, hasMetaData);
    GameServicesManager::onAuthStatusChange.Remove(this, &LeaderboardUI::OnAuthStatusChange);
    if (GameServicesManager::IsAuthenticated()) return RenderLeaderboard();
    GameServicesManager::onAuthStatusChange.Add(this, &LeaderboardUI::OnAuthStatusChange);
    loadingOverlay->SetActive(false);
    notAuthenticatedOverlay->SetActive(true);
}

void LeaderboardUI::OnAuthStatusChange(GameServicesManager::State state) {
    if (state == GameServicesManager::State::Connected) RenderLeaderboard();
}

void LeaderboardUI::RenderLeaderboard() {
    constexpr float kLongest = 10;
    notAuthenticatedOverlay->SetActive(false);
    loadingOverlay->SetActive(true);
    waiting.Stop();
    waiting = AfterReal(this, kLongest, [this] { loadingOverlay->SetActive(false); });  // scores may never come
    GameServicesManager::LoadLeaderboardTopScores(
        leaderboardType, static_cast<int>(topScoreEntires.size()),
        For(this, [this](const GameServicesManager::LoadLeaderboardResult& result) { Render(result); }));
}

/// An answer for a board that isn't shown any more changes nothing.
void LeaderboardUI::Render(const GameServicesManager::LoadLeaderboardResult& result) {
    if (result.RequestedLeaderboardType != leaderboardType) return;
    for (size_t i = 0; i < topScoreEntires.size(); i++) {
        topScoreEntires[i]->RenderScore(i < result.Scores.size() ? result.Scores[i] : services::Leaderboards::Score{},
                                        false, hasMetaData);
    }
    playerScoreEntry->RenderScore(result.LocalPlayerScore, true, hasMetaData);
    loadingOverlay->SetActive(false);
}

// --- all boards

void LeaderboardsOverviewPopup::OnStarted() {
    const auto& boards = GameServicesManager::Instance()->Leaderboards();
    for (size_t i = 0; i < boards.size(); i++) {
        Ref<LeaderboardSwitchButton> button = Instantiate(leaderboardSwitchButtonTemplate, buttonContainer);
        Write(button->ButtonText(), boards[i].localizedShortName);
        button->ButtonImage()->picture = i == 0                   ? firstLeaderboardSwitchButtonSprite
                                         : i + 1 == boards.size() ? lastLeaderboardSwitchButtonSprite
                                                                  : defaultLeaderboardSwitchButtonSprite;
        button->GetButton()->onClick.Add(For(this, [this, i] { Show(i); }));
        switchButtons.push_back(button);
    }
    Show(0);
}

void LeaderboardsOverviewPopup::Show(size_t index) {
    leaderboard->Initialize(GameServicesManager::Instance()->Leaderboards().at(index), true);
    for (size_t i = 0; i < switchButtons.size(); i++)
        switchButtons[i]->ButtonImage()->colour = i == index ? Colour{} : inactiveTabColor;
}

}  // namespace Zandrel
