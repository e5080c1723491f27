#pragma once

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPathOrderData.h"
#include "game/foundation/Timer.h"
#include "game/foundation/popups/TimerPopup.h"

namespace Zandrel {

class AdSkipLevelPopup;
class LevelUpPopup;

/// After a round, close to the next level: the rest of it for an advertisement or two. Who doesn't care isn't asked
/// again for some levels.
class AdSkipLevelManager : public Component {
public:
    bool TryShowAdSkipLevelPopup();
    Ref<AdSkipLevelPopup> GetActivePopup() const { return activePopup; }

private:
    struct AdOfferAt {
        int level = 0;
        float percentage = 0.5f;
        int adAmount = 1, timeoutLevels = 1;
        RECORD_FIELDS(AdOfferAt, level, percentage, adAmount, timeoutLevels)
    };
    const AdOfferAt* DueOffer() const;
    std::vector<AdOfferAt> adOffersAt;
    Ref<AdSkipLevelPopup> adSkipLevelPopup;
    bool debugMode = false;
    EDITOR_FIELDS(AdSkipLevelManager, Component, adOffersAt, adSkipLevelPopup, debugMode)
    Ref<AdSkipLevelPopup> activePopup;
};

class AdSkipLevelPopup : public UIPopup {
public:
    Event<> OnAdWatched;
    Ref<AdSkipLevelPopup> Initialize(int ads);
    void WatchAd();
    bool ShowGoldDisplay() const override { return true; }
    bool ShowLevelDisplay() const override { return true; }

private:
    void ShowNextWeapon(int level);
    /// What is offered. It outlives the popup, as a reward may.
    struct Offer {
        Ref<WeaponData> weapon;  ///< that of the next level
        int ads = 1, watched = 0;
        bool IsTaken() const { return watched == ads; }
    };
    static void AdReward(Offer& offer);
    void ShowWatched();
    void ShowLevel();
    Ref<Label> title;
    Ref<Slider> currentLevelSlider;
    Ref<Object> nextLevelSlider;
    Ref<Label> levelProgressText, xpGainText;
    Ref<Image> nextLevelWeaponPreviewImage;
    Ref<Animator> nextLevelWeaponPreviewAnimator;
    Ref<Object> oneAdButton, multiAdsButton;
    Ref<Label> multiAdsAmountText, bonusGoldText;
    Ref<LevelUpPopup> levelUpPopupTemplate;
    Ref<WeaponPathOrderData> defaultWeaponPathOrderData;
    LocalizedString missingXPTextL, xpGainTextL;
    Ref<Sound> appearSound;
    Ref<Timer> timer;
    Ref<TimerPopup> timerPopup;
    Ref<PopupTickSound> popupTickSound;
    EDITOR_FIELDS(AdSkipLevelPopup, UIPopup, title, currentLevelSlider, nextLevelSlider, levelProgressText, xpGainText,
                  nextLevelWeaponPreviewImage, nextLevelWeaponPreviewAnimator, oneAdButton, multiAdsButton,
                  multiAdsAmountText, bonusGoldText, levelUpPopupTemplate, defaultWeaponPathOrderData, missingXPTextL,
                  xpGainTextL, appearSound, timer, timerPopup, popupTickSound)
    OPERATIONS(WatchAd)
    std::shared_ptr<Offer> offer = std::make_shared<Offer>();
};

}  // namespace Zandrel
