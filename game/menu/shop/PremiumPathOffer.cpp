#include "game/menu/shop/PremiumPathOffer.h"

#include <fmt/format.h>

#include "game/collection/WeaponPreview.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Records.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/Timer.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/shop/ButtonIAP.h"
#include "game/menu/shop/OfferReminder.h"
#include "game/round/GameManager.h"
#include "game/round/weapons/WeaponLoadManager.h"
#include "game/round/weapons/WeaponManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(PremiumPathOfferManager);
COMPONENT(PremiumPathGiftPopup);
COMPONENT(PremiumPathOfferPopup);
COMPONENT(GiftGameInfoBadge);

namespace {
constexpr const char* kNotification = "premiumpath_offer_noti";
bool IsModeWithoutOffers() {
    return GameManager::ActiveGamemode == Gamemode::Challenge || GameManager::ActiveGamemode == Gamemode::ComboMode;
}
}  // namespace

// --- which one

void PremiumPathOfferManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    timer = object->Find<TimerDateTime>();
    if (!timer) timer = object->Add<TimerDateTime>();
    timer->onTimerExpired.Add(this, &PremiumPathOfferManager::OfferExpired);
    IAPManager::onPurchased.Add(this, &PremiumPathOfferManager::OnPurchased);
    PlayerLevelManager::OnInitialized.Add(this, &PremiumPathOfferManager::OnPlayerLevelInitialized);
    PlayerLevelManager::OnLevelChange.Add(this, &PremiumPathOfferManager::OnPlayerLevelChanged);
    GameManager::onGameStart.Add(this, &PremiumPathOfferManager::OnGiftGameStarted);
    NotificationManager::OnPermissionChange.Add(this, &PremiumPathOfferManager::ScheduleNotification);
}

const PremiumPathOfferManager::PremiumPathOfferData* PremiumPathOfferManager::OfferOf(
    const std::string& weaponId) const {
    for (const PremiumPathOfferData& each : premiumPathOffers) {
        if (each.offerWeapon && each.giftGameWeapon && each.offerWeapon->Id() == weaponId) return &each;
    }
    return nullptr;
}

const PremiumPathOfferManager::PremiumPathOfferData* PremiumPathOfferManager::NextOffer() const {
    const std::vector<std::string>& shown = offerModel.ShownOffersWeaponIds;
    for (const PremiumPathOfferData& each : premiumPathOffers) {
        if (!each.offerWeapon || !each.giftGameWeapon || each.offerWeapon->IsUnlocked()) continue;
        if (PlayerLevelManager::Instance()->CurrentLevel() < each.requiredLevel) continue;
        if (std::find(shown.begin(), shown.end(), each.offerWeapon->Id()) != shown.end()) continue;
        CLogger::Log("Selected first eligible unshown offer: " + each.offerWeapon->Name());
        return &each;
    }
    CLogger::Log("No eligible unshown premium path offer found.");
    return nullptr;
}

void PremiumPathOfferManager::SetOffer(const PremiumPathOfferData* offer) {
    if (currentOfferWeapon) currentOfferWeapon->OnUnlocked.Remove(this, &PremiumPathOfferManager::OnWeaponUnlocked);
    currentOfferWeapon = offer ? offer->offerWeapon : Ref<WeaponData>();
    giftGameWeapon = offer ? offer->giftGameWeapon : Ref<WeaponCustomization>();
    if (currentOfferWeapon) currentOfferWeapon->OnUnlocked.Add(this, &PremiumPathOfferManager::OnWeaponUnlocked);
}

void PremiumPathOfferManager::SaveOfferModel() {
    Records::Save(offerModel, DataManagerKeys::PREMIUM_PATH_OFFER_DATA);
    DataManager::SaveSavefile();
}

// --- at the start, and with new levels

void PremiumPathOfferManager::OnPlayerLevelInitialized() {
    CLogger::Log("Player level initialized");
    offerModel = Records::Load<PremiumOfferModel>(DataManagerKeys::PREMIUM_PATH_OFFER_DATA);
    CLogger::Log("Current Offer expires at: " + offerModel.OfferExpiresAt.ToText());
    CLogger::Log(fmt::format("Current player level: {}", PlayerLevelManager::Instance()->CurrentLevel()));
    if (!TryRestoreActiveOffer()) {
        NotificationManager::Instance()->CancelNotification(kNotification);  // it may have been bought elsewhere
        SetOffer(NextOffer());
    }
    RestoreGiftGamePendingState();
    OnOfferStateChanged.Raise();
    if (debugOffer && currentOfferWeapon && !OfferActive) StartOffer();
}

bool PremiumPathOfferManager::TryRestoreActiveOffer() {
    CLogger::LogInfo(fmt::format("Offer restore: ID: {}, ExpiresAt: {}, Now: {}", offerModel.CurrentActiveOfferWeaponId,
                                 offerModel.OfferExpiresAt.ToText(), DateTime::Now().ToText()));
    if (offerModel.CurrentActiveOfferWeaponId.empty() || DateTime::Now() >= offerModel.OfferExpiresAt) return false;
    const PremiumPathOfferData* offer = OfferOf(offerModel.CurrentActiveOfferWeaponId);
    if (!offer || offer->offerWeapon->IsUnlocked()) {
        offer ? CLogger::Log("Active offer weapon " + offer->offerWeapon->Name() +
                             " is already unlocked. Clearing active offer state.")
              : CLogger::LogWarning("Active offer weapon ID '" + offerModel.CurrentActiveOfferWeaponId +
                                    "' was not found in configured offers.");
        offerModel.CurrentActiveOfferWeaponId = "";
        SaveOfferModel();
        return false;
    }
    SetOffer(offer);
    CLogger::Log("Restored active offer for weapon: " + currentOfferWeapon->Name());
    OfferActive = true;
    timer->CountTo(offerModel.OfferExpiresAt);
    return true;
}

void PremiumPathOfferManager::RestoreGiftGamePendingState() {
    IsGiftGamePending = IsGiftGamePendingForCurrentOffer();
    if (IsGiftGamePending) WeaponManager::singleGameWeapon = giftGameWeapon;
}

void PremiumPathOfferManager::OnPlayerLevelChanged(int before, int now) {
    CLogger::Log(fmt::format("Player level changed from {} to {}", before, now));
    if (before >= now || OfferActive) return;
    bool crossed = std::any_of(
        premiumPathOffers.begin(), premiumPathOffers.end(),
        [&](const PremiumPathOfferData& each) { return before < each.requiredLevel && each.requiredLevel <= now; });
    if (crossed) RefreshCurrentOfferSelection();
}

void PremiumPathOfferManager::RefreshCurrentOfferSelection() {
    SetOffer(NextOffer());
    RestoreGiftGamePendingState();
    OnOfferStateChanged.Raise();
}

// --- the gift

bool PremiumPathOfferManager::ShouldShowGiftPopup() const {
    const PremiumPathOfferData* offer = currentOfferWeapon ? OfferOf(currentOfferWeapon->Id()) : nullptr;
    return !IsModeWithoutOffers() && offer && PlayerLevelManager::Instance()->CurrentLevel() >= offer->requiredLevel &&
           !currentOfferWeapon->IsUnlocked() && !CurrentOfferGiftPopupShown();
}

void PremiumPathOfferManager::SetPremiumPathGiftNextGame() {
    if (!currentOfferWeapon || !giftGameWeapon)
        return CLogger::LogWarning("Cannot set premium path gift next game because CurrentOfferWeapon is null.");
    IsGiftGamePending = true;
    WeaponManager::singleGameWeapon = giftGameWeapon;
    offerModel.IsGiftGamePending = true;
    offerModel.ActiveGiftGameWeaponId = currentOfferWeapon->Id();
    SaveOfferModel();
    OnOfferStateChanged.Raise();
}

void PremiumPathOfferManager::OnGiftGameStarted() {
    if (!IsGiftGamePendingForCurrentOffer()) return;
    if (IsModeWithoutOffers()) {  // the present waits for another round
        WeaponManager::singleGameWeapon = giftGameWeapon;
        return;
    }
    offerModel.IsGiftGamePending = false;
    OnOfferStateChanged.Raise();
    SaveOfferModel();
}

// --- the offer

bool PremiumPathOfferManager::ShouldShowOfferPopupAfterGiftGame() const {
    return CurrentOfferGiftPopupShown() && !offerModel.IsGiftGamePending && !OfferActive &&
           !currentOfferWeapon->IsUnlocked();
}

Ref<UIPopup> PremiumPathOfferManager::StartOfferWithPopup() {
    if (IsModeWithoutOffers() || !currentOfferWeapon) return {};
    std::vector<std::string>& shown = offerModel.ShownOffersWeaponIds;
    if (std::find(shown.begin(), shown.end(), currentOfferWeapon->Id()) == shown.end())
        shown.push_back(currentOfferWeapon->Id());
    StartOffer();
    return DisplayManager::Instance()->CreatePopup(premiumPathOfferPopup);
}

void PremiumPathOfferManager::StartOffer() {
    IsGiftGamePending = offerModel.IsGiftGamePending = false;
    OfferActive = true;
    offerModel.OfferExpiresAt = DateTime::Now().AddSeconds(offerDurationSeconds);
    offerModel.CurrentActiveOfferWeaponId = currentOfferWeapon->Id();
    timer->CountTo(offerModel.OfferExpiresAt);
    ScheduleNotification(true);
    SaveOfferModel();
    OnOfferStateChanged.Raise();
}

void PremiumPathOfferManager::ScheduleNotification(bool hasPermission) {
    if (hasPermission && OfferActive && currentOfferWeapon)
        RemindOfOffer(kNotification, offerModel.OfferExpiresAt, notiTitle, notiSubtitle,
                      currentOfferWeapon->UnlockableName().Value());
}

void PremiumPathOfferManager::OfferExpired() {
    OfferActive = false;
    offerModel.CurrentActiveOfferWeaponId = "";
    SaveOfferModel();
    OnOfferStateChanged.Raise();
}

void PremiumPathOfferManager::OnWeaponUnlocked(Ref<Unlockable>) {
    if (OfferActive) return CompleteActiveOffer();
    if (!IsGiftGamePending) return;
    IsGiftGamePending = offerModel.IsGiftGamePending = false;
    WeaponManager::singleGameWeapon = Ref<WeaponCustomization>();
    offerModel.ActiveGiftGameWeaponId = "";
    SaveOfferModel();
    OnOfferStateChanged.Raise();
}

void PremiumPathOfferManager::CompleteActiveOffer() {
    timer->ResetTimer();
    OfferExpired();
    NotificationManager::Instance()->CancelNotification(kNotification);
    OnOfferWeaponUnlocked.Raise();
    RefreshCurrentOfferSelection();
}

void PremiumPathOfferManager::OnPurchased(const ProductData& product) {
    if (product.product == ProductsIAP::PremiumPathWeapon1Offer) Analytics::LogEvent("premium_path_offer_purchased");
}

// --- its popups

void PremiumPathGiftPopup::OnCreated() {
    UIPopup::OnCreated();
    Ref<PremiumPathOfferManager> manager = PremiumPathOfferManager::Instance();
    sceneToReturnTo = engine::Scenes::ActiveIndex();
    Sounds()->PlayAudioClip(appearSound);
    manager->SetPremiumPathGiftNextGame();
    Ref<WeaponData> weapon = manager->CurrentOfferWeapon();
    Ref<WeaponCustomization> gift = manager->GiftGameWeapon();
    if (WeaponLoadManager::Instance()) {
        WeaponLoadManager::Instance()->LoadWeaponAsset(gift);
        WeaponLoadManager::Instance()->PreventUnloadingOnceForId = gift->Id();
    }
    Write(giftWeaponReceivedText, giftWeaponReceivedL.With("$placeholder1", weapon->WeaponName().Value()));
    WeaponPreview::Show(*weapon, weaponPreviewImage, weaponPreviewAnimator);
}

void PremiumPathGiftPopup::PlayButtonClicked() {
    Close();
    SceneFadeManager::Instance()->FadeToScene(sceneToReturnTo);
}

void PremiumPathOfferPopup::OnCreated() {
    UIPopup::OnCreated();
    Ref<PremiumPathOfferManager> manager = PremiumPathOfferManager::Instance();
    Ref<WeaponData> weapon = manager->CurrentOfferWeapon();
    WeaponPreview::Show(*weapon, weaponPreviewImage, weaponPreviewAnimator);
    Write(weaponNameLabel, weapon->UnlockableName());
    WeaponFacts{tierLabel, levelLabel, valueLabel, powerupLabel, levelTextL, powerupL, starterL}.Show(*weapon);
    if (const ProductData* product = IAPManager::Instance()->GetProductData(weapon->IapProductId())) {
        purchaseButton->InitializeButton(product->offerProductIdentifier, product->productIdentifier);
        CLogger::Log("[PremiumOfferDebug] weapon=" + weapon->Name() + " | iapProductId=" + product->productIdentifier +
                     " | offerProductIdentifier=" + product->offerProductIdentifier);
    }
    purchaseButton->WillTryPurchaseProduct.Add(For(this, [this] { Close(); }));
    manager->GetTimer()->onTimerExpired.Add(For(this, [this] { Close(); }));
    manager->GetTimer()->ShowOn(timerLabel);
    Sounds()->PlayAudioClip(offerSound);
}

void GiftGameInfoBadge::OnStarted() { KeepUpToDate(this, &GiftGameInfoBadge::Refresh); }
void GiftGameInfoBadge::Refresh() {
    Ref<PremiumPathOfferManager> manager = PremiumPathOfferManager::Instance();
    bool pending = manager->CurrentOfferWeapon() && !manager->CurrentOfferWeapon()->IsUnlocked() &&
                   manager->IsGiftGamePendingForCurrentOffer();
    infoBadge->SetActive(pending);
    if (pending) giftGameWeaponIcon->picture = manager->CurrentOfferWeapon()->PreviewImage();
}

}  // namespace Zandrel
