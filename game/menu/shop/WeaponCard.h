#pragma once

#include "engine/Particles.h"
#include "game/collection/TierData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponPreview.h"
#include "game/menu/shop/WeaponOfferButtons.h"

namespace Zandrel {

struct ProductData;

/// The card of one weapon in the shop and in the list of weapons for advertisements.
class WeaponCard : public Component {
public:
    virtual void InitializeSlot(Ref<WeaponCustomization> skin);
    void OpenUpgradePanel();

protected:
    virtual void SetClaimed() { claimedLabel->SetActive(true); }
    Ref<WeaponCustomization> weaponCustomization;

private:
    void ShowOwned();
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

}  // namespace Zandrel
