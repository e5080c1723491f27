#include "game/menu/rewards/ActivateSpecialXPPopup.h"

#include <fmt/format.h>

#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/menu/ads/AdManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ActivateSpecialXPPopup);

namespace {

constexpr float kRefreshEvery = 5;
constexpr double kWindow = 30 * 60;

/// {0} days, {1} hours, {2} minutes; halves of a minute to the even one.
std::string InWords(LocalizedString format, double seconds) {
    int64_t minutes = static_cast<int64_t>(std::nearbyint(seconds / 60));
    return fmt::format(fmt::runtime(format.Value()), minutes / (24 * 60), minutes / 60 % 24, minutes % 60);
}

}  // namespace

void ActivateSpecialXPPopup::OnCreated() {
    UIPopup::OnCreated();
    ValidatedDateProvider::onValidated.Add(this, &ActivateSpecialXPPopup::UpdateContent);
    SpecialLevelManager::OnSpecialXpSpawningActiveChanged.Add(this, &ActivateSpecialXPPopup::OnSpawningChanged);
    int needed = SpecialLevelManager::Instance()->MinimumSpawnPlayerLevel();
    lockedOverlay->SetActive(!SpecialLevelManager::Instance()->IsOpen());
    Write(unlockInfoText, unlockInfoStringL.With("$level", std::to_string(needed)));
    UpdateContent();
    Every(this, kRefreshEvery, kRefreshEvery, [this] { UpdateTimers(); });
}

void ActivateSpecialXPPopup::UpdateContent() {
    maxLevelOverlay->SetActive(SpecialLevelManager::Instance()->MaxLevelReached());
    xpSpawningActive = SpecialLevelManager::IsSpecialXpSpawningActive(false);
    bool connected = ValidatedDateProvider::HasDate();
    notConnectedOverlay->SetActive(!connected);
    contentActive->SetActive(connected && xpSpawningActive);
    contentInactive->SetActive(connected && !xpSpawningActive);
    panelRT->SetSize({panelRT->GetRectangle().size.x,
                      connected && xpSpawningActive ? activeContentPanelHeight : inactiveContentPanelHeight});
    if (!connected) return;
    Write(statusLabel, xpSpawningActive ? textXpActive : textXpInactive);
    activeContentActivateButton->SetActive(SpecialLevelManager::IsTemporarySpecialXPSpawningActive());
    UpdateTimers();
}

void ActivateSpecialXPPopup::UpdateTimers() {
    if (!ValidatedDateProvider::HasDate()) return;
    Ref<SpecialLevelManager> level = SpecialLevelManager::Instance();
    double seconds = xpSpawningActive ? level->TimeUntilSpecialXPEnds() : level->TimeNextSpecialXPActive();
    if (!std::isfinite(seconds)) return;
    Write(xpSpawningActive ? timerActive : timerInactive,
          InWords(xpSpawningActive ? activeTimerText : inactiveTimerText, seconds));
}

void ActivateSpecialXPPopup::OnAdButtonClicked() {
    AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::SpecialXPActivate,
                                                    [succeeded = successfullCloseCallback, self = Ref(this)] {
                                                        SpecialLevelManager::EnableTemporarySpecialXPSpawning(kWindow);
                                                        succeeded();
                                                        if (self) self->Close();
                                                    });
}

void ActivateSpecialXPPopup::OnReconnectClicked() {
    ValidatedDateProvider::Instance()->FetchValidDate(true, true, false);
}

}  // namespace Zandrel
