#pragma once

#include "game/foundation/widgets/ButtonDisabable.h"
#include "game/foundation/widgets/TabBar.h"
#include "game/menu/inventory/CustomizationButtons.h"
#include "game/menu/inventory/LevelableDisplay.h"
#include "game/menu/inventory/Previews.h"

namespace Zandrel {

class NotEnoughAbilityTokenPopup;
class NotEnoughEvolutionTokenPopup;

/// A weapon and its levels. Only the one in use can be upgraded: else a button to take it, or to learn where it is had,
/// stands in the place of the upgrade button.
class WeaponLevelTab : public Component {
public:
    void Initialize(Ref<WeaponData> weapon, Callback<> onUnlockButtonClick);
    void Uninitialize();

private:
    void Show();
    void OnWeaponUnlocked(Ref<Unlockable>) { Show(); }
    void OnNewSelected(Ref<WeaponData> weapon);
    void RemoveActionButton();
    Ref<WeaponPreviewDisplay> weaponPreviewDisplay;
    Ref<LevelableDisplay> levelableDisplay;
    Ref<CustomizationSelectButton> selectButtonTemplate;
    Ref<CustomizationUnlockInfoButton> unlockInfoWeaponButtonTemplate;
    EDITOR_FIELDS(WeaponLevelTab, Component, weaponPreviewDisplay, levelableDisplay, selectButtonTemplate,
                  unlockInfoWeaponButtonTemplate)
    Ref<WeaponData> assignedWeaponData;
    Callback<> assignedOnUnlockButtonClick;
    Ref<Object> actionButton;
};

/// A kind of box and its levels.
class BoxLevelTab : public Component {
public:
    void Initialize(Ref<BoxData> box);
    void Uninitialize();

private:
    void Show();
    void OnNewSelected(Ref<BoxData> box);
    Ref<BoxPreviewDisplay> boxPreviewDisplay;
    Ref<LevelableDisplay> levelableDisplay;
    Ref<TabBar> tabBar;
    Ref<Button> abilityTabBarButton;
    EDITOR_FIELDS(BoxLevelTab, Component, boxPreviewDisplay, levelableDisplay, tabBar, abilityTabBarButton)
    Ref<BoxData> assignedBoxData;
};

/// What a weapon can do besides, with levels of its own; of a power-up what it becomes.
class AbilityTab : public Component {
public:
    static bool DoesTierSupportWeaponAbility(TierData::Type tier);

protected:
    static bool HasAbility(const WeaponData& weapon);
    void ShowTab(const WeaponData& weapon);
    void ShowTexts(Ref<WeaponData> weapon);
    Ref<LevelableDisplay> levelableDisplay;
    Ref<WeaponPreviewDisplay> evolutionWeaponPreviewDisplay;

private:
    Ref<Label> abilityNameText, abilityDescriptionText, evolvedNameText, evolvedDescriptionText;
    LocalizedString noAbilityStringL, noAbilityDescStringL, noEvolutionStringL, noEvolutionDescStringL, unevolvedText;
    Ref<TabBar> tabBar;
    Ref<Button> abilityTabBarButton;
    Ref<Label> abilityTabButtonText;
    LocalizedString abilityTabTextL, powerupAbilityTabTextL;
    EDITOR_FIELDS(AbilityTab, Component, levelableDisplay, evolutionWeaponPreviewDisplay, abilityNameText,
                  abilityDescriptionText, evolvedNameText, evolvedDescriptionText, noAbilityStringL,
                  noAbilityDescStringL, noEvolutionStringL, noEvolutionDescStringL, unevolvedText, tabBar,
                  abilityTabBarButton, abilityTabButtonText, abilityTabTextL, powerupAbilityTabTextL)
};

/// In the collection, where abilities and evolutions are bought once.
class WeaponAbilityTab : public AbilityTab {
public:
    void Initialize(Ref<WeaponData> weapon);
    void Uninitialize();

private:
    void Show();
    void ShowUnlockButton(bool weaponLocked);
    void OnAbilityUnlocked(Ref<WeaponData> weapon);
    void OnWeaponUnlocked(Ref<Unlockable>) { Show(); }
    void OnNewSelected(Ref<WeaponData> weapon);
    Ref<Label> unlockedText, unlockWeaponInfoText;
    Ref<WeaponPreviewDisplay> weaponPreviewDisplay;
    Ref<class AbilityBuyButton> abilityBuyButtonTemplate;
    Ref<class EvolutionBuyButton> evolutionBuyButtonTemplate;
    EDITOR_FIELDS(WeaponAbilityTab, AbilityTab, unlockedText, unlockWeaponInfoText, weaponPreviewDisplay,
                  abilityBuyButtonTemplate, evolutionBuyButtonTemplate)
    Ref<WeaponData> assignedWeaponData;
    Ref<ButtonDisabable> abilityUnlockButton;
};

class AbilityBuyButton : public ButtonDisabable {
public:
    Ref<AbilityBuyButton> Initialize(Ref<WeaponData> weapon);

protected:
    void OnStarted() override;

private:
    void BuyWeaponAbility();
    Ref<Label> abilityUnlockCostText;
    Ref<NotEnoughAbilityTokenPopup> notEnoughAbilityTokenPopup;
    EDITOR_FIELDS(AbilityBuyButton, ButtonDisabable, abilityUnlockCostText, notEnoughAbilityTokenPopup)
    Ref<WeaponData> assignedWeaponData;
};

class EvolutionBuyButton : public ButtonDisabable {
public:
    Ref<EvolutionBuyButton> Initialize(Ref<WeaponData> weapon);

protected:
    void OnStarted() override;

private:
    void BuyEvolution();
    Ref<Label> evolutionUnlockCostText;
    Ref<NotEnoughEvolutionTokenPopup> notEnoughEvolutionTokenPopup;
    EDITOR_FIELDS(EvolutionBuyButton, ButtonDisabable, evolutionUnlockCostText, notEnoughEvolutionTokenPopup)
    Ref<WeaponData> assignedWeaponData;
};

}  // namespace Zandrel
