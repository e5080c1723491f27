#pragma once

#include "engine/Scrolling.h"
#include "game/menu/MoneyFunnelPopup.h"
#include "game/menu/inventory/AdWeaponManager.h"
#include "game/menu/inventory/CustomizationAdBuyButton.h"
#include "game/menu/shop/WeaponCard.h"

namespace Zandrel {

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
    void ShowLock();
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
    /// With a weapon that the player hasn't got; none if he has all.
    static Tab FirstTabToOpen();
    bool CanBeShown() const override { return FirstTabToOpen() != Tab::None; }

protected:
    void OnStarted() override;

private:
    Ref<class TabBar> tabBar;
    Ref<Sound> appearSound;
    Tab defaultOpenTab = Tab::None;
    EDITOR_FIELDS(AdWeaponsPopup, MoneyFunnelPopup, tabBar, appearSound, defaultOpenTab)
};
ENUM_NAMES(AdWeaponsPopup::Tab, None, WeaponPath, SpecialPath, Skins)

}  // namespace Zandrel
