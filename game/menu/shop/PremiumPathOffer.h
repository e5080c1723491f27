#pragma once

#include "engine/Image.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/TimerDateTime.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/menu/shop/IAPManager.h"

namespace Zandrel {

class PremiumPathOfferPopup;

/// Sells one of the weapons for money cheaper for a while. Before that the player gets a round with it as a gift; the
/// offer begins when that round is over. Everything survives a restart.
class PremiumPathOfferManager : public SingletonDDOL<PremiumPathOfferManager> {
public:
    static inline PerRun<bool> OfferActive = false, IsGiftGamePending = false;
    static inline StaticEvent<> OnOfferStateChanged, OnOfferWeaponUnlocked;

    Ref<WeaponData> CurrentOfferWeapon() const { return currentOfferWeapon; }
    Ref<WeaponCustomization> GiftGameWeapon() const { return giftGameWeapon; }
    Ref<TimerDateTime> GetTimer() const { return timer; }
    bool ShouldShowGiftPopup() const;
    bool ShouldShowOfferPopupAfterGiftGame() const;
    bool IsGiftGamePendingForCurrentOffer() const {
        return CurrentOfferGiftPopupShown() && offerModel.IsGiftGamePending;
    }
    /// Empty in modes without offers.
    Ref<UIPopup> StartOfferWithPopup();
    void SetPremiumPathGiftNextGame();

protected:
    void OnCreated() override;

private:
    struct PremiumPathOfferData {
        int requiredLevel = 0;
        Ref<WeaponData> offerWeapon;
        Ref<WeaponCustomization> giftGameWeapon;
        RECORD_FIELDS(PremiumPathOfferData, requiredLevel, offerWeapon, giftGameWeapon)
    };
    struct PremiumOfferModel {
        std::vector<std::string> ShownOffersWeaponIds;
        std::string ActiveGiftGameWeaponId, CurrentActiveOfferWeaponId;
        DateTime OfferExpiresAt;
        bool IsGiftGamePending = false;
        RECORD_FIELDS(PremiumOfferModel, ShownOffersWeaponIds, ActiveGiftGameWeaponId, CurrentActiveOfferWeaponId,
                      OfferExpiresAt, IsGiftGamePending)
    };
    const PremiumPathOfferData* OfferOf(const std::string& weaponId) const;
    const PremiumPathOfferData* NextOffer() const;
    bool CurrentOfferGiftPopupShown() const {
        return currentOfferWeapon && offerModel.ActiveGiftGameWeaponId == currentOfferWeapon->Id();
    }
    void SetOffer(const PremiumPathOfferData* offer);
    void SaveOfferModel();
    void OnPlayerLevelInitialized();
    void OnPlayerLevelChanged(int before, int now);
    bool TryRestoreActiveOffer();
    void RestoreGiftGamePendingState();
    void RefreshCurrentOfferSelection();
    void OnGiftGameStarted();
    void StartOffer();
    void ScheduleNotification(bool hasPermission);
    void OfferExpired();
    void OnWeaponUnlocked(Ref<Unlockable>);
    void CompleteActiveOffer();
    void OnPurchased(const ProductData& product);

    std::vector<PremiumPathOfferData> premiumPathOffers;
    int offerDurationSeconds = 0;
    Ref<PremiumPathOfferPopup> premiumPathOfferPopup;
    LocalizedString notiTitle, notiSubtitle;
    bool debugOffer = false;
    EDITOR_FIELDS(PremiumPathOfferManager, SingletonDDOL<PremiumPathOfferManager>, premiumPathOffers,
                  offerDurationSeconds, premiumPathOfferPopup, notiTitle, notiSubtitle, debugOffer)
    PremiumOfferModel offerModel;
    Ref<TimerDateTime> timer;
    Ref<WeaponData> currentOfferWeapon;
    Ref<WeaponCustomization> giftGameWeapon;
};

/// The next round is played with a weapon that the player doesn't have.
class PremiumPathGiftPopup : public UIPopup {
public:
    bool ShowAdditionalOverlays() const override { return false; }
    void PlayButtonClicked();

protected:
    void OnCreated() override;

private:
    Ref<Image> weaponPreviewImage;
    Ref<Animator> weaponPreviewAnimator;
    Ref<Sound> appearSound;
    Ref<Label> giftWeaponReceivedText;
    LocalizedString giftWeaponReceivedL{"offer.gift"};
    EDITOR_FIELDS(PremiumPathGiftPopup, UIPopup, weaponPreviewImage, weaponPreviewAnimator, appearSound,
                  giftWeaponReceivedText, giftWeaponReceivedL)
    OPERATIONS(PlayButtonClicked)
    int sceneToReturnTo = 0;
};

/// That weapon for less money, and for how long.
class PremiumPathOfferPopup : public UIPopup {
public:
    bool ShowAdditionalOverlays() const override { return false; }

protected:
    void OnCreated() override;

private:
    Ref<Image> weaponPreviewImage;
    Ref<Animator> weaponPreviewAnimator;
    Ref<Label> tierLabel, weaponNameLabel, levelLabel, valueLabel, powerupLabel, timerLabel;
    Ref<class ButtonIAP> purchaseButton;
    LocalizedString levelTextL{"path.level"}, powerupL{"path.powerup"}, starterL{"path.starter"};
    Ref<Sound> offerSound;
    EDITOR_FIELDS(PremiumPathOfferPopup, UIPopup, weaponPreviewImage, weaponPreviewAnimator, tierLabel, weaponNameLabel,
                  levelLabel, valueLabel, powerupLabel, timerLabel, purchaseButton, levelTextL, powerupL, starterL,
                  offerSound)
};

/// In the menu: the next round is such a gift.
class GiftGameInfoBadge : public Component {
protected:
    void OnStarted() override;

private:
    void Refresh();
    Ref<Object> infoBadge;
    Ref<Image> giftGameWeaponIcon;
    EDITOR_FIELDS(GiftGameInfoBadge, Component, infoBadge, giftGameWeaponIcon)
};

}  // namespace Zandrel
