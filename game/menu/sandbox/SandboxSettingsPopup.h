#pragma once

#include "engine/Group.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/menu/sandbox/InventorySandbox.h"
#include "game/menu/sandbox/SandboxChoices.h"
#include "game/round/sandbox/SandboxSettingsModel.h"

namespace Zandrel {

class ToggleWeaponAbilityButton;

/// Everything that the player can turn in the playground, which stands still behind it. Each control works at once;
/// closing saves it all and clears the air.
class SandboxSettingsPopup : public UIPopup {
public:
    static inline StaticEvent<> OnSandboxSettingsPopupOpened, OnSandboxSettingsPopupReady, OnSandboxSettingsPopupClosed;
    bool ShowAdditionalOverlays() const override { return false; }
    void Close() override;
    void GoToMainMenu();
    void OpenGlobalSettings();

    /// After another set-up was loaded.
    void RefreshGeneralSettings();
    void RefreshWeaponSettings();

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    /// A number: how it is read, set and written beside its slider.
    struct Number {
        Ref<Slider> slider;
        Ref<Label> label;
        std::function<float()> get;
        std::function<void(float)> set;
        std::function<std::string(float)> text;
        std::optional<SandboxRange> range = {};  ///< else that of the slider
    };
    void ListNumbers();
    void ListMoreNumbers();
    void Show(const Number& number);
    void ChooseFirstTab();
    static bool HasSavedLoadout();
    void OnGameScaleChanged(int scale);
    void UpdateActiveBoxSpawnerButtons(int count);
    void ShowCrazyBoxSpawn();
    void OnSettingsTabChanged(int tab);
    void OnWeaponSlotChangedRefreshButton(int) { RefreshWeaponSettings(); }
    void OnWeaponAbilityToggled();

    Ref<Slider> gameScaleSlider, gravitySlider, ironCladChanceSlider, abilityChargeSlider, abilityDurationSlider,
        timeScaleSlider, crazyBoxSpawnSlider, boxScaleSlider, teleportBoxCountSlider, miniSlimeCountSlider;
    Ref<Label> gameScaleLabel, gravityLabel, ironCladChanceLabel, abilityChargeAmountLabel, abilityDurationAmountLabel,
        timeScaleValue, crazyBoxSpawnIntervalLabel, boxScaleLabel, teleportBoxCountLabel, miniSlimeCountLabel;
    Ref<Button> closeButton;
    std::vector<Ref<ActiveBoxSpawnerSandboxSelection>> activeBoxSpawners;
    std::vector<Ref<ActiveSandboxBoxType>> sandboxBoxTypes;
    Ref<TabBar> tabBar;
    Ref<ToggleWeaponAbilityButton> toggleWeaponAbilityButton;
    Ref<InventorySandbox> inventorySandbox;
    Ref<Toggle> crazyBoxSpawnToggle, ingamePopupToggle;
    Ref<Group> crazyBoxSpawnSliderCanvasGroup;
    Ref<UIPopup> globalSettingsPopup;
    int loadoutsTabIndex = 0;
    EDITOR_FIELDS(SandboxSettingsPopup, UIPopup, gameScaleSlider, gravitySlider, ironCladChanceSlider,
                  abilityChargeSlider, abilityDurationSlider, timeScaleSlider, crazyBoxSpawnSlider, boxScaleSlider,
                  teleportBoxCountSlider, miniSlimeCountSlider, gameScaleLabel, gravityLabel, ironCladChanceLabel,
                  abilityChargeAmountLabel, abilityDurationAmountLabel, timeScaleValue, crazyBoxSpawnIntervalLabel,
                  boxScaleLabel, teleportBoxCountLabel, miniSlimeCountLabel, closeButton, activeBoxSpawners,
                  sandboxBoxTypes, tabBar, toggleWeaponAbilityButton, inventorySandbox, crazyBoxSpawnToggle,
                  ingamePopupToggle, crazyBoxSpawnSliderCanvasGroup, globalSettingsPopup, loadoutsTabIndex)
    OPERATIONS(GoToMainMenu, OpenGlobalSettings)
    std::vector<Number> numbers;
    bool blockInput = false;
};

}  // namespace Zandrel
