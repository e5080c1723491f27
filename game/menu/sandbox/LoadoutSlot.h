#pragma once

#include "engine/Controls.h"
#include "game/round/sandbox/SandboxSettingsModel.h"

namespace Zandrel {

class ShopBundlePopup;

/// The pictures of the weapons in a set-up.
class WeaponLoadout : public Component {
public:
    void UpdateWeaponLoadout(const SandboxLoadoutModel& loadout);
    const std::vector<Ref<Image>>& WeaponSlotsPreviewImages() const { return weaponSlotsPreviewImages; }

private:
    std::vector<Ref<Image>> weaponSlotsPreviewImages;
    EDITOR_FIELDS(WeaponLoadout, Component, weaponSlotsPreviewImages)
};

/// A shelf on which the player keeps a whole set-up of the playground under a name. The third and fourth open for an
/// advertisement each.
class LoadoutSlot : public Component {
public:
    void EditLoadoutName();
    void OnSaveLoadoutButtonClicked();
    void OnLoadLoadoutButtonClicked();
    void OnShareLoadoutButtonClicked();
    void WatchAdButtonClicked();
    void BuyPremiumButtonClicked();

protected:
    void OnCreated() override;

private:
    SandboxLoadoutModel LoadLoadout() const;
    void SaveLoadout();
    bool IsLocked() const;
    void UpdateLoadoutButtonsAndState();
    void OnLoadoutNameEndEdit(const std::string& text);
    void ShowName(bool editing);

    int loadoutIndex = 0;
    Ref<Label> loadoutNameText;
    Ref<InputField> loadoutNameInputField;
    Ref<WeaponLoadout> weaponLoadout;
    Ref<Button> editLoadoutNameButton, saveLoadoutButton, loadLoadoutButton, shareLoadoutButton;
    LocalizedString loadoutLinkMessageL;
    Ref<ShopBundlePopup> shopBundlePopupTemplate;
    Ref<Object> unlockLoadoutObject;
    EDITOR_FIELDS(LoadoutSlot, Component, loadoutIndex, loadoutNameText, loadoutNameInputField, weaponLoadout,
                  editLoadoutNameButton, saveLoadoutButton, loadLoadoutButton, shareLoadoutButton, loadoutLinkMessageL,
                  shopBundlePopupTemplate, unlockLoadoutObject)
    OPERATIONS(WatchAdButtonClicked, BuyPremiumButtonClicked)
    SandboxLoadoutModel loadout;
};

}  // namespace Zandrel
