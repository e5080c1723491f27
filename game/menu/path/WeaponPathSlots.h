#pragma once

#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPreview.h"
#include "game/foundation/widgets/ButtonDisabable.h"
#include "game/menu/inventory/CustomizationAdBuyButton.h"
#include "game/menu/inventory/CustomizationButtons.h"
#include "game/menu/path/WeaponPathManager.h"
#include "game/menu/shop/WeaponOfferButtons.h"

namespace Zandrel {

class LevelSkipPopup;
class AdWeaponsPopup;

/// What a slot looks like on the buttons that lead to it.
struct PathPreview {
    Ref<WeaponCustomization> weapon;  ///< else the picture
    Ref<Picture> sprite;
    float scale = 1, rotation = 20;
    void Show(Ref<Image> still, Ref<Animator> moving) const;
};

/// One place of a path.
class WeaponPathSlotElement : public Component {
public:
    virtual void Initialize(Ref<WeaponPathManagerBase> manager, int index);
    virtual void PostInitialize() {}
    virtual void PreparePathOpening() {}
    virtual void Refresh() {}
    virtual Ref<Slider> GetLevelSlider() const = 0;
    virtual int GetLevelLock() const = 0;  ///< the level at which it is reached
    virtual void SetActionSlot() {}
    virtual void OnSlotCentered(int index) = 0;
    virtual PathPreview GetPreview() const = 0;
    int PathIndex() const { return pathIndex; }
    Ref<WeaponPathManagerBase> WeaponPathManager() const { return weaponPathManager; }

protected:
    virtual std::string TypeName() const = 0;
    Ref<Animator> animator;
    Ref<WeaponPathManagerBase> weaponPathManager;
    int pathIndex = 0;
    bool isActionSlot = false, isSlotCentered = false;

private:
    EDITOR_FIELDS(WeaponPathSlotElement, Component, animator)
};

class EmptyPathSlot : public WeaponPathSlotElement {
public:
    void Initialize(Ref<WeaponPathManagerBase> manager, int index) override;
    void PostInitialize() override;
    Ref<Slider> GetLevelSlider() const override { return levelSlider; }
    int GetLevelLock() const override { return 0; }
    void OnSlotCentered(int index) override;
    PathPreview GetPreview() const override;

protected:
    std::string TypeName() const override { return "EmptySlot"; }

private:
    Ref<Slider> levelSlider;
    bool copyColorOfFirstWeaponSlot = true;
    Ref<Image> previewImage, levelLabelContainer, previewImageContainer;
    Ref<Object> arrow;
    Ref<Label> levelLabel;
    EDITOR_FIELDS(EmptyPathSlot, WeaponPathSlotElement, levelSlider, copyColorOfFirstWeaponSlot, previewImage,
                  levelLabelContainer, previewImageContainer, arrow, levelLabel)
};

/// Waits at the end for who has reached the last level and owns the last weapon.
class CrownPathSlot : public WeaponPathSlotElement {
public:
    bool Claimable() const;
    void Claim();
    Ref<WeaponData> WeaponToUnlockFirst() const { return weaponToUnlockFirst; }
    void Initialize(Ref<WeaponPathManagerBase> manager, int index) override;
    void PostInitialize() override;
    Ref<Slider> GetLevelSlider() const override { return levelSlider; }
    int GetLevelLock() const override { return weaponPathManager->GetLevelManager().MaxLevel(); }
    void SetActionSlot() override;
    void OnSlotCentered(int index) override;
    PathPreview GetPreview() const override;
    void Refresh() override;

protected:
    std::string TypeName() const override { return "Crown"; }

private:
    bool copyColorOfPreviousSlot = true;
    Ref<Object> claimButton;
    Ref<Slider> levelSlider;
    Ref<Image> previewImage, levelLabelContainer, previewImageContainer;
    Ref<Label> tierLabel;
    Ref<Image> tierBackground;
    Ref<Picture> lockedLevelDisplay;
    Ref<Sound> claimSoundEffect;
    EDITOR_FIELDS(CrownPathSlot, WeaponPathSlotElement, copyColorOfPreviousSlot, claimButton, levelSlider, previewImage,
                  levelLabelContainer, previewImageContainer, tierLabel, tierBackground, lockedLevelDisplay,
                  claimSoundEffect)
    OPERATIONS(Claim)
    Ref<WeaponData> weaponToUnlockFirst;
};

class WeaponPathSlotLayout;

/// A weapon of the path.
class WeaponPathSlot : public WeaponPathSlotElement {
public:
    enum class SlotState { Locked, CanBeBought, UnlockedButNotSelected, Selected };
    Event<> OnSlotCenteredEvent, OnSlotUncenteredEvent;

    void SetWeaponData(Ref<WeaponData> weapon);
    Ref<WeaponData> AssignedWeaponData() const { return assignedWeaponData; }
    SlotState State() const;
    bool IsSlotCentered() const { return isSlotCentered; }
    Ref<WeaponPathSlotLayout> Layout() const { return weaponPathSlotLayout; }
    void OpenUpgradePanel();
    void LevelLockInfoButtonClicked();

    void PreparePathOpening() override;
    void Refresh() override;
    Ref<Slider> GetLevelSlider() const override;
    int GetLevelLock() const override { return assignedWeaponData->RequiredPlayerLevel(); }
    void SetActionSlot() override;
    void OnSlotCentered(int index) override;
    PathPreview GetPreview() const override;

protected:
    std::string TypeName() const override { return "Weapon"; }

private:
    Ref<WeaponPathSlotLayout> weaponPathSlotLayout;
    LocalizedString levelLockInfoL;
    EDITOR_FIELDS(WeaponPathSlot, WeaponPathSlotElement, weaponPathSlotLayout, levelLockInfoL)
    OPERATIONS(OpenUpgradePanel, LevelLockInfoButtonClicked)
    Ref<WeaponData> assignedWeaponData;
    std::optional<SlotState> shownState;
};

/// How a weapon's slot looks, and the buttons by which the weapon is had: for gold, and one other way.
class WeaponPathSlotLayout : public Component {
public:
    void InitializeLayout();
    /// The buttons, for another state of the weapon.
    void UpdateLayout();
    void Refresh();
    void SetActionSlot();
    void PreparePathOpening();
    void OnSlotCentered(bool centred);
    Ref<Slider> LevelSlider() const { return levelSlider; }
    Ref<Image> WeaponBackground() const { return weaponBackground; }
    Ref<WeaponPathSlot> Slot() const { return weaponPathSlot; }
    /// Whether the weapon can also be had for money or advertisements.
    bool HasSecondRoute() const { return static_cast<bool>(routeButton()); }

private:
    void ShowOwnership();
    void UpdatePurchaseButton();
    void UpdateLevelLock();
    Ref<Object> routeButton() const;  // for money or advertisements; empty if there is none
    bool IsOwned() const;
    Ref<Object> Preview() const;

    Ref<WeaponPathSlot> weaponPathSlot;
    float firstButtonYPos = -265, secondButtonYPos = -385;
    Ref<Label> tierLabel, weaponLabel, levelLabel, priceLabel;
    Ref<Object> priceContainer;
    Ref<Image> levelSliderBackground;
    Ref<Object> arrow;
    Ref<class LevelTicketButton> levelTicketButton;
    Ref<Object> levelLock;
    Ref<Slider> levelSlider;
    Ref<class WeaponPathMoreSimilarButton> moreSimilarButton;
    Ref<CustomizationGoldBuyButton> goldBuyButton;
    Ref<Label> goldBuyButtonPriceLabel;
    Ref<Object> infoButton;
    Ref<Image> weaponPreviewImage;
    Ref<Object> weaponPreviewContainer;
    Ref<Animator> weaponPreviewAnimator;
    Ref<Object> previewAnimatorRT, weaponPreviewAnimatorContainer;
    std::vector<WeaponCustomizationOffsets> weaponCustomizationOffsets;
    Ref<Image> tierInfo;
    Ref<Object> powerupLabel;
    Ref<Image> weaponBackground, levelDisplayBackground;
    std::vector<Ref<Shine>> shineEffects;
    Ref<Object> ownedMark, equippedMark;
    Ref<Object> light;  // behind the card in the middle
    Ref<Picture> lockedLevelSliderBackground, lockedLevelDisplay;
    Colour lockedPreviewColor;
    EDITOR_FIELDS(WeaponPathSlotLayout, Component, weaponPathSlot, firstButtonYPos, secondButtonYPos, tierLabel,
                  weaponLabel, levelLabel, priceLabel, priceContainer, levelSliderBackground, arrow, levelTicketButton,
                  levelLock, levelSlider, moreSimilarButton, goldBuyButton, goldBuyButtonPriceLabel, infoButton,
                  weaponPreviewImage, weaponPreviewContainer, weaponPreviewAnimator, previewAnimatorRT,
                  weaponPreviewAnimatorContainer, weaponCustomizationOffsets, tierInfo, powerupLabel, weaponBackground,
                  levelDisplayBackground, shineEffects, ownedMark, equippedMark, light, lockedLevelSliderBackground,
                  lockedLevelDisplay, lockedPreviewColor)
    Ref<Picture> defaultLevelSliderBackground;
    bool isActionSlot = false, isSlotCentered = false;
};

/// The other way to a weapon: advertisements.
class WeaponPathSlotAdHandler : public Component {
public:
    void Initialize(Ref<WeaponPathSlotLayout> layout);
    Ref<class AdBuyButton> Button() const { return adBuyButton; }

private:
    void OnAdWatched();
    Ref<class AdBuyButton> adBuyButton;
    Ref<Object> levelDisplayBackground, weaponBackground, priceContainer;
    EDITOR_FIELDS(WeaponPathSlotAdHandler, Component, adBuyButton, levelDisplayBackground, weaponBackground,
                  priceContainer)
    bool unlockingWeaponThroughAd = false;
};

/// Or money.
class WeaponPathSlotIAPHandler : public Component {
public:
    void Initialize(Ref<WeaponPathSlotLayout> layout);
    Ref<ButtonIAP> ActivePremiumButton() const;

private:
    WeaponOfferButtons Buttons() const {
        return {premiumWeaponButton, premiumWeaponOfferButton, offerButtonTimerLabel};
    }
    void RefreshUI();
    Ref<ButtonIAP> premiumWeaponButton, premiumWeaponOfferButton;
    Ref<Label> offerButtonTimerLabel;
    EDITOR_FIELDS(WeaponPathSlotIAPHandler, Component, premiumWeaponButton, premiumWeaponOfferButton,
                  offerButtonTimerLabel)
    Ref<WeaponPathSlotLayout> slotLayout;
};

/// Skips to the level of this slot. It stands below the button for the other way to the weapon, if there is one.
class LevelTicketButton : public Component {
public:
    void UpdateLayout(Ref<WeaponPathSlot> slot);
    void LevelTicketClicked();

private:
    Ref<Animator> animator;
    Ref<Image> levelTicket;
    Ref<Object> addIcon;
    Ref<Label> description;
    Ref<LevelSkipPopup> levelSkipPopup;
    Colour levelTicketDisabledColor, descriptionDisabledColor;
    LocalizedString skipLevelTextL;
    EDITOR_FIELDS(LevelTicketButton, Component, animator, levelTicket, addIcon, description, levelSkipPopup,
                  levelTicketDisabledColor, descriptionDisabledColor, skipLevelTextL)
    OPERATIONS(LevelTicketClicked)
    Colour defaultTicketColor, defaultDescriptionColor;
    Ref<WeaponPathSlot> weaponPathSlot;
    Tween activeTween;
};

/// Leads to more weapons that are had the same way.
class WeaponPathMoreSimilarButton : public ButtonDisabable {
public:
    void Initialize(Ref<WeaponData> weapon, WeaponPathType path);
    void OpenMoreSimilarArea();

private:
    Ref<AdWeaponsPopup> adWeaponsPopup;
    EDITOR_FIELDS(WeaponPathMoreSimilarButton, ButtonDisabable, adWeaponsPopup)
    OPERATIONS(OpenMoreSimilarArea)
    Ref<WeaponData> weaponData;
    WeaponPathType weaponPathType{};
};

/// Comes in at the edge of the screen when the player has scrolled away from the slot that matters, and leads back.
class ActionSlotFocusButton : public Component {
public:
    enum class Alignment { Left, Right };
    void MoveIn(const PathPreview& preview);
    void MoveOut();
    void Reset();
    void ButtonClicked();

protected:
    void OnCreated() override;

private:
    void ShowPicture(const PathPreview& preview);
    Tween SlideTo(float x);
    Alignment alignment{};
    Ref<WeaponPathManagerBase> weaponPathManager;
    Ref<Object> rectTransform;
    Ref<Image> weaponIcon;
    Ref<Animator> weaponIconAnimator;
    Ref<Object> weaponPreviewAnimatorRT;
    float animationSpeed = 0.2f;  // seconds
    Ref<Sound> scrollToActionSlotSound;
    std::vector<WeaponCustomizationOffsets> weaponCustomizationOffsets;
    EDITOR_FIELDS(ActionSlotFocusButton, Component, alignment, weaponPathManager, rectTransform, weaponIcon,
                  weaponIconAnimator, weaponPreviewAnimatorRT, animationSpeed, scrollToActionSlotSound,
                  weaponCustomizationOffsets)
    OPERATIONS(ButtonClicked)
    Tween activeTween;
    bool movingOut = false;
    float defaultXPos = 0, outOfScreenXPos = 0;
    Vec2 defaultPreviewAnimationPos;
};
ENUM_NAMES(ActionSlotFocusButton::Alignment, Left, Right)

}  // namespace Zandrel
