#pragma once

#include "game/collection/WeaponCustomization.h"
#include "game/foundation/Scenes.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/round/Playground.h"
#include "game/round/SandboxSessionStateManager.h"
#include "game/round/sandbox/SandboxSettingsModel.h"

namespace Zandrel {

/// The playground: weapons, boxes and gravity as the player sets them, without lives, score and end. Enters and leaves
/// it, pauses it, keeps its settings, and tells everybody what was chosen in them.
class SandboxManager : public Singleton<SandboxManager>, public Playground {
public:
    // --- in and out
    /// To try a weapon. The player's own set-up is left as it is, whatever he does there, until he takes another one.
    static void StartSandboxScene(Ref<WeaponData> weapon, Scenes previousScene);
    /// As it was left, and with its settings open if that is wanted.
    static void StartSandboxScene(Scenes previousScene, bool withSettings);
    void CloseSandboxScene();

    // --- pause
    void GamePauseWithPauseScreen();
    void GamePauseWithSettingScreen();
    void GameResume();
    Ref<UIPopup> ActiveSettingsScreen() const { return activeSettingScreen; }

    // --- choices in the settings
    static inline StaticEvent<Ref<WeaponData>> OnNewWeaponSelected;
    static inline StaticEvent<Ref<WeaponCustomization>> OnNewWeaponCustomizationSelected;
    static inline StaticEvent<int> OnWeaponSlotChanged, OnWeaponUnequipped;  ///< with the place, from 0
    static inline StaticEvent<Ref<BoxData>> OnNewBoxSelected;
    static inline StaticEvent<Ref<BoxCustomization>> OnNewBoxCustomizationSelected;
    static inline StaticEvent<Ref<BackgroundCustomization>> OnNewBackgroundCustomizationSelected;
    static void NotifyWeaponSelected(Ref<WeaponData> weapon) { OnNewWeaponSelected.Raise(weapon); }
    static void NotifyWeaponCustomizationSelected(Ref<WeaponCustomization> skin) {
        OnNewWeaponCustomizationSelected.Raise(skin);
    }
    static void NotifyWeaponSlotChanged(int slot) { OnWeaponSlotChanged.Raise(slot); }
    static void NotifyWeaponUnequipped(int slot) { OnWeaponUnequipped.Raise(slot); }
    static void NotifyBoxSelected(Ref<BoxData> box) { OnNewBoxSelected.Raise(box); }
    static void NotifyBoxCustomizationSelected(Ref<BoxCustomization> skin);
    static void NotifyBackgroundCustomizationSelected(Ref<BackgroundCustomization> scenery);
    /// None if the player chose none.
    Ref<BoxCustomization> GetSelectedSandboxBoxCustomization(Ref<BoxData> box) const {
        return SandboxSessionStateManager::Instance()->GetSelectedSandboxBoxCustomization(box);
    }
    void SetSandboxTimeScale(float scale);
    void SetSandboxBoxScale(float scale);

    // --- all of them at once
    static SandboxSettingsModel GetSandboxSettingsModel();
    static void SaveSandboxSettings();
    /// Brings a whole set-up to life; settings that are open show it.
    void LoadSettings(const SandboxSettingsModel& settings);
    static inline StaticEvent<> OnSettingsLoaded;
    static SandboxRange ThrowerRange();
    /// What the four below bring, in this order.
    SandboxSettingsModel CurrentSandboxSettingsModel;
    void LoadGeneralSandboxSettings();
    void LoadWeaponSandboxSettings();
    void LoadBackgroundSandboxSettings();
    void LoadBoxSandboxSettings();

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisposed() override;
    void OnAppFocused(bool focus) override;
    /// The program may be closed now, also while the settings are open.
    void OnAppPaused(bool paused) override {
        if (paused) SaveSandboxSettings();
    }

private:
    static void EnterScene(Scenes previousScene, bool withSettings);
    static void Begin(Scenes previousScene, bool withSettings);
    void WillFadeToScene(Scenes scene);
    /// From the way in, and from the end of a pause. It waits for who has looked away.
    void Run(float timeScale);
    void GamePause();
    void BeginChangingSettings();
    void LoadSandboxSettings();
    SandboxSettingsModel DefaultSettings() const;

    bool pauseOnFocus = true;
    Ref<UIPopup> pauseScreen, settingScreen;
    float defaultGravity = -2, defaultIronCladChance = 10;  // the chance in percent
    EDITOR_FIELDS(SandboxManager, Singleton<SandboxManager>, pauseOnFocus, pauseScreen, settingScreen, defaultGravity,
                  defaultIronCladChance)
    OPERATIONS(GamePauseWithSettingScreen)

    static inline PerRun<Scenes> previousScene = Scenes::Menu;
    static inline PerRun<bool> isFromGameModeSelection = false;
    Ref<UIPopup> activePauseScreen, activeSettingScreen;
    bool isTrial = false;
};

}  // namespace Zandrel
