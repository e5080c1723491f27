#pragma once

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BackgroundData.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/BoxData.h"
#include "game/collection/WeaponData.h"

namespace Zandrel {

/// What one visit of the playground remembers while its settings open and close: where the player was in them, and
/// what he chose that no other manager holds.
class SandboxSessionStateManager : public Singleton<SandboxSessionStateManager> {
public:
    // --- where he was
    int ActiveTabIndex = 0, ActiveWeaponUpgradeTabIndex = 0, ActiveBoxUpgradeTabIndex = 0;
    bool InitialSettingsTabSelected = false;
    float InventoryScrollVerticalNormalized = 1, BoxesRestScrollVerticalNormalized = 1;  ///< 1 is the top
    int WeaponSkinsFocusedPanelIndex = -1, BoxSkinsFocusedPanelIndex = -1, BackgroundSkinsFocusedPanelIndex = -1;
    Ref<WeaponData> FocusedSandboxInventoryWeapon;
    /// At most one of these two is selected.
    void SelectSandboxInventoryBox(Ref<BoxData> box);
    void SelectSandboxInventoryBackground(Ref<BackgroundData> background);
    Ref<BoxData> SelectedSandboxInventoryBoxData;
    Ref<BackgroundData> SelectedSandboxInventoryBackgroundData;

    // --- what he chose
    std::map<std::string, Ref<BoxCustomization>> SelectedSandboxBoxCustomizations;  ///< by the id of their box
    /// None if the player chose none.
    Ref<BoxCustomization> GetSelectedSandboxBoxCustomization(Ref<BoxData> box) const;
    Ref<BackgroundCustomization> SelectedSandboxBackgroundCustomization;
    float SandboxTimeScale = 1;

private:
    EDITOR_FIELDS(SandboxSessionStateManager, Singleton<SandboxSessionStateManager>)
};

}  // namespace Zandrel
