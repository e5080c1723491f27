#include "game/menu/shop/WeaponCard.h"

#include "game/collection/WeaponData.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/Assistant.h"
#include "game/menu/inventory/UpgradePanels.h"
#include "game/menu/shop/IAPManager.h"
#include "game/menu/shop/PremiumPathOffer.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(WeaponCard);
COMPONENT(PremiumPathSlot);

// --- any card

void WeaponCard::InitializeSlot(Ref<WeaponCustomization> skin) {
    weaponCustomization = skin;
    Ref<WeaponData> weapon = skin->GetWeaponData();
    Ref<TierData> tier = weapon->Tier();
    Colour colour = tier->Color();
    WeaponPreview::Show(*skin, weaponPreview, previewAnimator);
    previewAnimatorRT->SetAnchoredPosition(previewAnimatorRT->AnchoredPosition() +
                                           WeaponPreview::OffsetOf(weaponCustomizationOffsets, skin));
    for (const TierLayoutData& each : tierLayoutData) {
        if (each.tier == tier->TierType()) background->picture = each.background;
    }
    Write(weaponNameLabel, skin->UnlockableName());
    Write(tierLabel, tier->TierLocalized());
    Write(levelLabel, WeaponPreview::LevelText(*weapon, levelTextL, starterL));
    tierInfoContainer->picture = tier->TierBackground();
    if (levelContainer) levelContainer->picture = tier->LevelLabelContainer();

    bool isDynamic = tier->TierType() == TierData::Type::Dynamic, hasValue = !weapon->IsPowerup() && !isDynamic;
    currencyValueLabel->object->SetActive(hasValue);
    noCurrencyValueLabel->object->SetActive(!hasValue);
    Write(currencyValueLabel, WeaponPreview::CurrencyBonusText(*weapon));
    Write(noCurrencyValueLabel, (weapon->IsPowerup() ? powerupL : dynamicL).Value() + "!");
    for (Ref<Label> label : {tierLabel, currencyValueLabel, noCurrencyValueLabel}) label->SetColour(colour);
    powerupInfoContainer->SetActive(weapon->IsPowerup());
    tierInfoContainer->object->SetAnchoredPosition(weapon->IsPowerup() ? tierInfoContainerPowerupPos
                                                                       : tierInfoContainerNoPowerupPos);
    Assistant::SetParticleColor(particleSpread, colour);
    Assistant::SetParticleColor(particleHighlight, tier->HighlightColor());
    particleGlow->colour = colour.WithAlpha(particleGlow->colour.a);
    KeepUpToDate(this, &WeaponCard::ShowOwned);
}

void WeaponCard::ShowOwned() {
    if (weaponCustomization->IsUnlocked()) SetClaimed();
}

void WeaponCard::OpenUpgradePanel() { WeaponUpgradePopup::Open(weaponCustomization->GetWeaponData()); }

// --- for money

void PremiumPathSlot::OnCreated() {
    offer = {purchaseButton, offerButton, offerButtonTimerLabel};
    const ProductData* product = IAPManager::Instance()->GetProductData(productId);
    if (!product || product->upgradesToUnlock.empty()) return;
    IAPManager::onWillPurchase.Add(this, &PremiumPathSlot::OnWillPurchase);
    PremiumPathOfferManager::OnOfferStateChanged.Add(this, &PremiumPathSlot::RefreshUI);
    InitializeSlot(product->upgradesToUnlock.front());
    RefreshUI();
}

void PremiumPathSlot::RefreshUI() { offer.Show(weaponCustomization->GetWeaponData()); }

void PremiumPathSlot::SetClaimed() {
    WeaponCard::SetClaimed();
    offer.Hide();
}

void PremiumPathSlot::OnWillPurchase(const ProductData& bought) {
    const std::string &id = bought.productIdentifier,
                      &offerId = IAPManager::Instance()->GetProductData(productId)->offerProductIdentifier;
    if (id == productId || id == offerId)
        Analytics::LogCustomEvent(productId, {{"player_level", PlayerLevelManager::Instance()->CurrentLevel()}});
}

}  // namespace Zandrel
