#include "game/menu/rewards/ActivateSpecialXPPopup.h"

#include <fmt/format.h>

#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/menu/ads/AdManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ActivateSpecialXPPopup);

namespace {

constexpr double kWindow = 30 * 60;

/// {0} days, {1} hours, {2} minutes; halves of a minute to the even one.
std::string InWords(LocalizedString format, double seconds) {
    int64_t minutes = static_cast<int64_t>(std::nearbyint(seconds / 60));
    return fmt::format(fmt::runtime(format.Value()), minutes / (24 * 60), minutes / 60 % 24, minutes % 60);
}

}  // namespace

void ActivateSpecialXPPopup::OnCreated() {
    UIPopup::OnCreated();
    int needed = SpecialLevelManager::Instance()->MinimumSpawnPlayerLevel();
    Write(unlockInfoText, unlockInfoStringL.With("$level", std::to_string(needed)));
    KeepUpToDate(this, &ActivateSpecialXPPopup::UpdateContent);
}

void ActivateSpecialXPPopup::UpdateContent() {
    Ref<SpecialLevelManager> level = SpecialLevelManager::Instance();
    lockedOverlay->SetActive(!level->IsOpen());
    maxLevelOverlay->SetActive(level->MaxLevelReached());
    bool connected = ValidatedDateProvider::HasDate(), active = level->IsSpecialXpSpawningActive(false);
    notConnectedOverlay->SetActive(!connected);
    contentActive->SetActive(connected && active);
    contentInactive->SetActive(connected && !active);
    panelRT->SetSize(
        {panelRT->GetRectangle().size.x, connected && active ? activeContentPanelHeight : inactiveContentPanelHeight});
    if (!connected) return;
    Write(statusLabel, active ? textXpActive : textXpInactive);
    activeContentActivateButton->SetActive(SpecialLevelManager::IsTemporarySpecialXPSpawningActive());
    double seconds = active ? level->TimeUntilSpecialXPEnds() : level->TimeNextSpecialXPActive();
    if (!std::isfinite(seconds)) return;
    Write(active ? timerActive : timerInactive, InWords(active ? activeTimerText : inactiveTimerText, seconds));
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
