#pragma once

#include "engine/Particles.h"
#include "game/collection/TierData.h"
#include "game/menu/MoneyFunnelPopup.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"
#include "game/menu/shop/ButtonIAP.h"

namespace Zandrel {

struct ProductData;

/// The card of one weapon in the shop and in the list of weapons for advertisements.
class WeaponCard : public Component {
public:
    virtual void InitializeSlot(Ref<WeaponCustomization> skin);
    void OpenUpgradePanel();

protected:
    void OnStarted() override;
    virtual void SetClaimed() { claimedLabel->SetActive(true); }
    void OnWeaponUnlocked(Ref<Unlockable>) { SetClaimed(); }
    Ref<WeaponCustomization> weaponCustomization;

private:
    struct TierLayoutData {
        TierData::Type tier{};
        Ref<Picture> background;
        RECORD_FIELDS(TierLayoutData, tier, background)
    };
    Vec2 tierInfoContainerPowerupPos, tierInfoContainerNoPowerupPos;
    Ref<Image> background, tierInfoContainer;
    Ref<Object> powerupInfoContainer;
    Ref<Image> levelContainer;
    Ref<Label> weaponNameLabel, tierLabel, levelLabel, currencyValueLabel, noCurrencyValueLabel;
    Ref<Image> weaponPreview;
    Ref<Animator> previewAnimator;
    Ref<Object> previewAnimatorRT;
    std::vector<TierLayoutData> tierLayoutData;
    Ref<Object> claimedLabel;
    std::vector<WeaponCustomizationOffsets> weaponCustomizationOffsets;
    Ref<Particles> particleSpread, particleHighlight;
    Ref<Image> particleGlow;
    LocalizedString levelTextL, powerupL, dynamicL, starterL;
    EDITOR_FIELDS(WeaponCard, Component, tierInfoContainerPowerupPos, tierInfoContainerNoPowerupPos, background,
                  tierInfoContainer, powerupInfoContainer, levelContainer, weaponNameLabel, tierLabel, levelLabel,
                  currencyValueLabel, noCurrencyValueLabel, weaponPreview, previewAnimator, previewAnimatorRT,
                  tierLayoutData, claimedLabel, weaponCustomizationOffsets, particleSpread, particleHighlight,
                  particleGlow, levelTextL, powerupL, dynamicL, starterL)
    OPERATIONS(OpenUpgradePanel)
};

/// A weapon for money, cheaper while its offer runs.
class PremiumPathSlot : public WeaponCard {
protected:
    void OnCreated() override;
    void SetClaimed() override;

private:
    void RefreshUI();
    void OnWillPurchase(const ProductData& bought);

    std::string productId;
    Ref<ButtonIAP> purchaseButton, offerButton;
    Ref<Label> offerButtonTimerLabel;
    EDITOR_FIELDS(PremiumPathSlot, WeaponCard, productId, purchaseButton, offerButton, offerButtonTimerLabel)
    WeaponOfferButtons offer;
};

/// A weapon for advertisements.
class AdWeaponCard : public WeaponCard {
public:
    void InitializeSlot(Ref<WeaponCustomization> skin) override;

protected:
    void SetClaimed() override;
    Ref<CustomizationAdBuyButton> adButton;

private:
    void OnAdWatched();
    Ref<Object> unbeatableOfferBadge;
    EDITOR_FIELDS(AdWeaponCard, WeaponCard, unbeatableOfferBadge, adButton)
    bool unlockingWeapon = false;
};

/// A look for advertisements, once the one before it is there.
class SkinAdWeaponCard : public AdWeaponCard {
protected:
    void OnStarted() override;

private:
    void ShowLock(bool locked);
    void OnBeforeUnlocked(Ref<Unlockable>) { ShowLock(false); }
    Ref<Object> lockedContainer;
    Ref<Label> lockText;
    LocalizedString unlockWeaponFirstStringL, unlockSkinBeforeStringL;
    EDITOR_FIELDS(SkinAdWeaponCard, AdWeaponCard, lockedContainer, lockText, unlockWeaponFirstStringL,
                  unlockSkinBeforeStringL)
};

/// A list of such cards.
class AdWeaponsOverview : public Component {
protected:
    void OnStarted() override;
    virtual AdWeaponManager::Skins GetAdWeapons() const = 0;
    virtual bool CanInstantiate(Ref<WeaponCustomization>) const { return true; }

private:
    Ref<AdWeaponCard> adWeaponCardTemplate;
    Ref<Object> contentTransform;
    Ref<ScrollView> horizontalScrollbar;
    EDITOR_FIELDS(AdWeaponsOverview, Component, adWeaponCardTemplate, contentTransform, horizontalScrollbar)
};
class WeaponPathAdWeaponsOverview : public AdWeaponsOverview {
    AdWeaponManager::Skins GetAdWeapons() const override;
    EDITOR_FIELDS(WeaponPathAdWeaponsOverview, AdWeaponsOverview)
};
class SpecialPathAdWeaponsOverview : public AdWeaponsOverview {
    AdWeaponManager::Skins GetAdWeapons() const override;
    EDITOR_FIELDS(SpecialPathAdWeaponsOverview, AdWeaponsOverview)
};
class SkinAdWeaponsOverview : public AdWeaponsOverview {
    AdWeaponManager::Skins GetAdWeapons() const override;
    bool CanInstantiate(Ref<WeaponCustomization> skin) const override { return AdWeaponManager::HidenSkinFilter(skin); }
    EDITOR_FIELDS(SkinAdWeaponsOverview, AdWeaponsOverview)
};

/// All of them, on three tabs.
class AdWeaponsPopup : public MoneyFunnelPopup {
public:
    enum class Tab { None = -1, WeaponPath, SpecialPath, Skins };
    void SetDefaultOpenTab(Tab tab) { defaultOpenTab = tab; }
    bool CanBeShown() const override { return FirstTabToOpen() != Tab::None; }

protected:
    void OnStarted() override;

private:
    static Tab FirstTabToOpen();
    Ref<class TabBar> tabBar;
    Ref<Sound> appearSound;
    Tab defaultOpenTab = Tab::None;
    EDITOR_FIELDS(AdWeaponsPopup, MoneyFunnelPopup, tabBar, appearSound, defaultOpenTab)
};
ENUM_NAMES(AdWeaponsPopup::Tab, None, WeaponPath, SpecialPath, Skins)

}  // namespace Zandrel
