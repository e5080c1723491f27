#include "game/menu/inventory/AdWeaponOfferPopup.h"

#include <fmt/format.h>

#include "game/collection/NoAdsPass.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/sound/AudioManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(AdWeaponOfferPopup);
COMPONENT(AdLimitPopup);

bool AdWeaponOfferPopup::CanBeShown() const { return !NoAdsPass::RemovedAdsActive; }

Ref<AdWeaponOfferPopup> AdWeaponOfferPopup::Initialize(Ref<WeaponCustomization> skin,
                                                       CustomizationAdBuyButton::Source source) {
    Ref<WeaponData> weapon = skin->GetWeaponData();
    Write(weaponNameLabel, skin->UnlockableName());
    Write(titleTextLocalizer, skin->IsDefaultItem() ? freeWeaponL : freeSkinL);
    WeaponFacts{tierLabel, levelLabel, valueLabel, powerupLabel, levelTextL, powerupL, starterL}.Show(*weapon);
    WeaponPreview::Show(*skin, weaponPreviewImage, weaponPreviewAnimator);
    weaponPreviewAnimatorRT->SetAnchoredPosition(weaponPreviewAnimatorRT->AnchoredPosition() +
                                                 WeaponPreview::OffsetOf(weaponCustomizationOffsets, skin));
    unbeatableOfferBadge->SetActive(AdWeaponManager::IsAdForWeaponUnbeatableOffer(skin));

    adBuyButton->object->SetActive(true);
    adBuyButton->Initialize(skin, source);
    adBuyButton->OnAdWatched.Add(this, &AdWeaponOfferPopup::OnAdWatched);
    adBuyButton->OnAdButtonClicked.Add(For(this, [this] { OnAdButtonClicked(); }));
    adBuyButton->WillUnlock.Add(For(this, [this] { unlockingWeapon = true; }));
    adBuyButton->OnUnlocked.Add(this, &AdWeaponOfferPopup::CloseSilently);
    adBuyButton->OnAdLimitPopup.Add(this, &AdWeaponOfferPopup::OnAdLimit);
    Sounds()->PlayAudioClip(appearSound);
    return this;
}

void AdWeaponOfferPopup::OnAdWatched() {
    constexpr float kPunch = 0.2f, kSeconds = 0.5f;
    if (!unlockingWeapon) PunchScale(object, {kPunch, kPunch}, kSeconds);
    OnAdWatchedEvent.Raise();
}

void AdWeaponOfferPopup::OnAdButtonClicked() {
    if (!timer || !timer->IsTimerRunning() || !timerPopup) return;
    timerPopup->StopTimer();
    if (popupTickSound) popupTickSound->StopTickSound();
}

void AdWeaponOfferPopup::OnAdLimit(Ref<UIPopup> limit) {
    limit->onPopupDestroyed.Add(this, &AdWeaponOfferPopup::CloseSilently);
}

void AdWeaponOfferPopup::CloseSilently() {
    ForceNoCloseSound();
    Close();
}

// --- the limit of a day

Ref<AdLimitPopup> AdLimitPopup::Initialize(Ref<WeaponCustomization> skin) {
    double left = AdWeaponManager::SecondsOfAdLimit(*skin);
    Show(left);
    dateTimeTimer->onTimerUpdated.Add(this, &AdLimitPopup::Show);
    dateTimeTimer->StartTimer(left);
    return this;
}

void AdLimitPopup::Show(double left) {
    int seconds = static_cast<int>(std::max(0.0, left));
    std::string time =
        fmt::format(fmt::runtime(timeFormatHmsL.Value()), seconds / 3600, seconds / 60 % 60, seconds % 60);
    Write(subText, retryInStringL.With("$time", time));
}

}  // namespace Zandrel
