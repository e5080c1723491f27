#include "game/menu/inventory/UpgradeTabs.h"

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/NotEnoughPopups.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(WeaponLevelTab);
COMPONENT(BoxLevelTab);
COMPONENT(AbilityTab);
COMPONENT(WeaponAbilityTab);
COMPONENT(AbilityBuyButton);
COMPONENT(EvolutionBuyButton);

// --- a weapon's levels

void WeaponLevelTab::Initialize(Ref<WeaponData> weapon, Callback<> onUnlockButtonClick) {
    Uninitialize();
    assignedWeaponData = weapon;
    assignedOnUnlockButtonClick = onUnlockButtonClick;
    weapon->OnUnlocked.Add(this, &WeaponLevelTab::OnWeaponUnlocked);
    WeaponData::OnNewSelected.Add(this, &WeaponLevelTab::OnNewSelected);
    Show();
}

void WeaponLevelTab::Uninitialize() {
    if (assignedWeaponData) {
        assignedWeaponData->OnUnlocked.Remove(this, &WeaponLevelTab::OnWeaponUnlocked);
        WeaponData::OnNewSelected.Remove(this, &WeaponLevelTab::OnNewSelected);
    }
    assignedWeaponData = {};
    RemoveActionButton();
}

void WeaponLevelTab::RemoveActionButton() {
    if (actionButton) Destroy(actionButton);
    actionButton = {};
}

void WeaponLevelTab::Show() {
    Ref<WeaponData> weapon = assignedWeaponData;
    RemoveActionButton();
    levelableDisplay->SetButtonAreaActive(true);
    levelableDisplay->Initialize(weapon->GetLevelable(), weapon->Tier()->TierType(),
                                 {.readOnly = !weapon->IsSelected()});
    weaponPreviewDisplay->UpdatePreview(weapon);
    if (weapon->IsSelected()) return;
    Ref<WeaponCustomization> skin = weapon->GetDefaultWeaponCustomization();
    if (weapon->IsUnlocked()) {
        actionButton = Ref<Object>(
            Instantiate(selectButtonTemplate, Ref<Object>(levelableDisplay->object))->Initialize(skin)->object);
    } else {
        actionButton = Ref<Object>(Instantiate(unlockInfoWeaponButtonTemplate, Ref<Object>(levelableDisplay->object))
                                       ->Initialize(skin, assignedOnUnlockButtonClick)
                                       ->object);
    }
    levelableDisplay->Replace(actionButton);
}

void WeaponLevelTab::OnNewSelected(Ref<WeaponData> weapon) {
    if (weapon->Id() != assignedWeaponData->Id()) return;
    Show();
    levelableDisplay->TriggerUpgradeButtonAppearAnimation();
}

// --- those of a kind of box

void BoxLevelTab::Initialize(Ref<BoxData> box) {
    Uninitialize();
    assignedBoxData = box;
    BoxData::OnNewSelected.Add(this, &BoxLevelTab::OnNewSelected);
    tabBar->ManipulateTabBarButton(abilityTabBarButton, false);
    Show();
}
void BoxLevelTab::Uninitialize() {
    if (assignedBoxData) BoxData::OnNewSelected.Remove(this, &BoxLevelTab::OnNewSelected);
    assignedBoxData = {};
}
void BoxLevelTab::Show() {
    levelableDisplay->SetButtonAreaActive(true);
    levelableDisplay->Initialize(assignedBoxData->GetLevelable(), assignedBoxData->Tier()->TierType(), {});
    boxPreviewDisplay->UpdatePreview(assignedBoxData);
}
void BoxLevelTab::OnNewSelected(Ref<BoxData> box) {
    if (box->Id() != assignedBoxData->Id()) return;
    Show();
    levelableDisplay->TriggerUpgradeButtonAppearAnimation();
}

// --- abilities

bool AbilityTab::DoesTierSupportWeaponAbility(TierData::Type tier) {
    return tier == TierData::Type::Epic || tier == TierData::Type::Legendary || tier == TierData::Type::Dynamic ||
           tier == TierData::Type::Mythic;
}
bool AbilityTab::HasAbility(const WeaponData& weapon) {
    return weapon.IsPowerup() ? weapon.HasPowerupEvolution() : weapon.HasWeaponAbility();
}

void AbilityTab::ShowTab(const WeaponData& weapon) {
    tabBar->ManipulateTabBarButton(abilityTabBarButton,
                                   weapon.IsPowerup() || DoesTierSupportWeaponAbility(weapon.Tier()->TierType()));
    Write(abilityTabButtonText, weapon.IsPowerup() ? powerupAbilityTabTextL : abilityTabTextL);
}

void AbilityTab::ShowTexts(Ref<WeaponData> weapon) {
    bool powerup = weapon->IsPowerup(), has = HasAbility(*weapon);
    levelableDisplay->object->SetActive(has && !powerup);
    evolutionWeaponPreviewDisplay->object->SetActive(has && powerup);
    if (!has) {
        Write(abilityNameText, powerup ? noEvolutionStringL : noAbilityStringL);
        Write(abilityDescriptionText, (powerup ? noEvolutionDescStringL : noAbilityDescStringL)
                                          .With("$weaponName", weapon->UnlockableName().Value()));
    } else if (powerup) {
        evolutionWeaponPreviewDisplay->UpdatePreview(weapon);
        Write(abilityNameText, unevolvedText);
        Write(abilityDescriptionText, weapon->UnevolvedDescription());
        Write(evolvedNameText, weapon->AbilityName());
        Write(evolvedDescriptionText, weapon->AbilityDescription());
    } else {
        Write(abilityNameText, weapon->AbilityName());
        Write(abilityDescriptionText, weapon->AbilityDescription());
    }
}

void WeaponAbilityTab::Initialize(Ref<WeaponData> weapon) {
    Uninitialize();
    assignedWeaponData = weapon;
    weapon->OnUnlocked.Add(this, &WeaponAbilityTab::OnWeaponUnlocked);
    WeaponData::OnAbilityUnlocked.Add(this, &WeaponAbilityTab::OnAbilityUnlocked);
    WeaponData::OnNewSelected.Add(this, &WeaponAbilityTab::OnNewSelected);
    ShowTab(*weapon);
    Show();
}

void WeaponAbilityTab::Uninitialize() {
    if (assignedWeaponData) {
        assignedWeaponData->OnUnlocked.Remove(this, &WeaponAbilityTab::OnWeaponUnlocked);
        WeaponData::OnAbilityUnlocked.Remove(this, &WeaponAbilityTab::OnAbilityUnlocked);
        WeaponData::OnNewSelected.Remove(this, &WeaponAbilityTab::OnNewSelected);
    }
    assignedWeaponData = {};
    if (abilityUnlockButton) Destroy(Ref<Object>(abilityUnlockButton->object));
    abilityUnlockButton = {};
}

void WeaponAbilityTab::Show() {
    Ref<WeaponData> weapon = assignedWeaponData;
    if (abilityUnlockButton) Destroy(Ref<Object>(abilityUnlockButton->object));
    abilityUnlockButton = {};
    bool has = HasAbility(*weapon), unlocked = has && weapon->IsAbilityUnlocked();
    weaponPreviewDisplay->UpdatePreview(weapon);
    ShowTexts(weapon);
    unlockedText->object->SetActive(unlocked);
    unlockWeaponInfoText->object->SetActive(has && !unlocked && !weapon->IsUnlocked());
    if (!has) return;
    if (!weapon->IsPowerup()) {
        levelableDisplay->SetButtonAreaActive(true);
        levelableDisplay->Initialize(weapon->GetAbilityLevelable(), weapon->Tier()->TierType(),
                                     {.readOnly = !unlocked});
    }
    if (!unlocked) ShowUnlockButton(!weapon->IsUnlocked());
}

void WeaponAbilityTab::ShowUnlockButton(bool weaponLocked) {
    if (assignedWeaponData->IsPowerup()) {
        constexpr Vec2 kBelow{-22, -250};  // above the panel's corner, like all its buttons
        abilityUnlockButton =
            Instantiate(evolutionBuyButtonTemplate, Ref<Object>(evolutionWeaponPreviewDisplay->object))
                ->Initialize(assignedWeaponData);
        Rectangle place = abilityUnlockButton->object->GetRectangle();
        place.position = kBelow;
        abilityUnlockButton->object->SetRectangle(place);
    } else {
        abilityUnlockButton = Instantiate(abilityBuyButtonTemplate, Ref<Object>(levelableDisplay->object))
                                  ->Initialize(assignedWeaponData);
        levelableDisplay->Replace(abilityUnlockButton->object);
    }
    if (weaponLocked) abilityUnlockButton->DisableButton();
}

void WeaponAbilityTab::OnAbilityUnlocked(Ref<WeaponData> weapon) {
    if (weapon->Id() == assignedWeaponData->Id()) Show();
}
void WeaponAbilityTab::OnNewSelected(Ref<WeaponData> weapon) {
    if (weapon->Id() != assignedWeaponData->Id()) return;
    weaponPreviewDisplay->UpdatePreview(weapon);
    if (weapon->IsPowerup()) evolutionWeaponPreviewDisplay->UpdatePreview(weapon);
}

// --- bought with tokens

namespace {

/// True if it was bought.
bool Unlock(Ref<WeaponData> weapon, CurrencyBalance& balance, WeaponUnlockedPopup::Type type) {
    if (weapon->IsAbilityUnlocked()) return true;
    if (!balance.TrySpendValue(weapon->AbilityUnlockCost())) return false;
    weapon->SaveAbilityAsUnlocked();
    Sounds()->PlayAudioClip(SoundsUI::Sound::Purchase);
    DisplayManager::Instance()
        ->CreatePopup<WeaponUnlockedPopup>(PopupsUI::Type::Unlocked)
        ->Initialize(weapon->GetSelectedOrDefaultWeaponCustomization(), false, type);
    DataManager::SaveSavefile();
    return true;
}

}  // namespace

Ref<AbilityBuyButton> AbilityBuyButton::Initialize(Ref<WeaponData> weapon) {
    assignedWeaponData = weapon;
    Write(abilityUnlockCostText, ExtensionMethods::FormatWithSeparators(weapon->AbilityUnlockCost()));
    return this;
}
void AbilityBuyButton::OnStarted() { GetButton()->onClick.Add(this, &AbilityBuyButton::BuyWeaponAbility); }
void AbilityBuyButton::BuyWeaponAbility() {
    if (Unlock(assignedWeaponData, *AbilityTokenManager::Instance(), WeaponUnlockedPopup::Type::AbilityUnlocked))
        return;
    DisplayManager::Instance()->CreatePopup(notEnoughAbilityTokenPopup)->SetNotEnoughMode();
}

Ref<EvolutionBuyButton> EvolutionBuyButton::Initialize(Ref<WeaponData> weapon) {
    assignedWeaponData = weapon;
    Write(evolutionUnlockCostText, ExtensionMethods::FormatWithSeparators(weapon->AbilityUnlockCost()));
    return this;
}
void EvolutionBuyButton::OnStarted() { GetButton()->onClick.Add(this, &EvolutionBuyButton::BuyEvolution); }
void EvolutionBuyButton::BuyEvolution() {
    if (Unlock(assignedWeaponData, *EvolutionTokenManager::Instance(), WeaponUnlockedPopup::Type::EvolutionUnlocked))
        return;
    DisplayManager::Instance()->CreatePopup(notEnoughEvolutionTokenPopup)->SetNotEnoughMode();
}

}  // namespace Zandrel
