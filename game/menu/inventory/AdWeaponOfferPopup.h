#pragma once

#include "game/collection/WeaponPreview.h"
#include "game/foundation/Timer.h"
#include "game/foundation/TimerDateTime.h"
#include "game/foundation/popups/TimerPopup.h"
#include "game/menu/MoneyFunnelPopup.h"
#include "game/menu/inventory/AdWeaponManager.h"
#include "game/menu/inventory/CustomizationAdBuyButton.h"
#include "morvique/Localizers.h"

namespace Zandrel {

/// One look of a weapon, for a few advertisements.
class AdWeaponOfferPopup : public MoneyFunnelPopup {
public:
    Event<> OnAdWatchedEvent;
    virtual Ref<AdWeaponOfferPopup> Initialize(Ref<WeaponCustomization> skin, CustomizationAdBuyButton::Source source);
    bool CanBeShown() const override;
    bool ShowAdditionalOverlays() const override { return false; }

protected:
    /// It stays open while an advertisement runs.
    virtual void OnAdButtonClicked();

    Ref<AdBuyButton> adBuyButton;
    Ref<Label> titleTextLocalizer;
    Ref<Object> unbeatableOfferBadge;

private:
    void OnAdWatched();
    void OnAdLimit(Ref<UIPopup> limit);
    void CloseSilently();

    Ref<Image> weaponPreviewImage;
    Ref<Animator> weaponPreviewAnimator;
    Ref<Object> weaponPreviewAnimatorRT;
    Ref<Label> tierLabel, weaponNameLabel, levelLabel, valueLabel, powerupLabel;
    LocalizedString levelTextL, powerupL, freeWeaponL, freeSkinL, starterL;
    Ref<Sound> appearSound;
    std::vector<WeaponCustomizationOffsets> weaponCustomizationOffsets;
    Ref<Timer> timer;
    Ref<TimerPopup> timerPopup;
    Ref<PopupTickSound> popupTickSound;
    EDITOR_FIELDS(AdWeaponOfferPopup, MoneyFunnelPopup, weaponPreviewImage, weaponPreviewAnimator,
                  weaponPreviewAnimatorRT, adBuyButton, titleTextLocalizer, tierLabel, weaponNameLabel, levelLabel,
                  valueLabel, powerupLabel, unbeatableOfferBadge, levelTextL, powerupL, freeWeaponL, freeSkinL,
                  starterL, appearSound, weaponCustomizationOffsets, timer, timerPopup, popupTickSound)
    bool unlockingWeapon = false;
};

/// Says when advertisements for a weapon count again.
class AdLimitPopup : public UIPopup {
public:
    Ref<AdLimitPopup> Initialize(Ref<WeaponCustomization> skin);

private:
    void Show(double left);
    Ref<Label> subText;
    Ref<TimerDateTime> dateTimeTimer;
    LocalizedString retryInStringL, timeFormatHmsL;
    EDITOR_FIELDS(AdLimitPopup, UIPopup, subText, dateTimeTimer, retryInStringL, timeFormatHmsL)
};

}  // namespace Zandrel
