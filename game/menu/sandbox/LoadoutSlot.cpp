#include "game/menu/sandbox/LoadoutSlot.h"

#include "game/foundation/CLogger.h"
#include "game/foundation/Records.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/sandbox/SandboxAdOverlayPopup.h"
#include "game/menu/sandbox/SandboxSlots.h"
#include "game/menu/shop/ShopBundlePopup.h"
#include "game/round/sandbox/SandboxLoadoutLinkUtility.h"
#include "game/round/sandbox/SandboxManager.h"
#include "morvique/LanguageTextFixer.h"
#include "services/Clipboard.h"

namespace Zandrel {

COMPONENT(WeaponLoadout);
COMPONENT(LoadoutSlot);

using Keys = DataManagerKeys;

void WeaponLoadout::UpdateWeaponLoadout(const SandboxLoadoutModel& loadout) {
    SandboxSlots::ShowWeapons(loadout, weaponSlotsPreviewImages);
}

// --- the record

void LoadoutSlot::OnCreated() {
    loadout = LoadLoadout();
    weaponLoadout->UpdateWeaponLoadout(loadout);
    ShowName(false);
    editLoadoutNameButton->onClick.Add(this, &LoadoutSlot::EditLoadoutName);
    saveLoadoutButton->onClick.Add(this, &LoadoutSlot::OnSaveLoadoutButtonClicked);
    loadoutNameInputField->onEnded.Add(this, &LoadoutSlot::OnLoadoutNameEndEdit);
    loadLoadoutButton->onClick.Add(this, &LoadoutSlot::OnLoadLoadoutButtonClicked);
    shareLoadoutButton->onClick.Add(this, &LoadoutSlot::OnShareLoadoutButtonClicked);
    KeepUpToDate(this, &LoadoutSlot::UpdateLoadoutButtonsAndState);
}

SandboxLoadoutModel LoadoutSlot::LoadLoadout() const {
    const Keys::Key& key = Keys::SANDBOX_LOADOUTS.at(static_cast<size_t>(loadoutIndex));
    return Records::Load(key, SandboxLoadoutModel{"Loadout " + std::to_string(loadoutIndex + 1), {}});
}

void LoadoutSlot::SaveLoadout() {
    Records::Save(loadout, Keys::SANDBOX_LOADOUTS.at(static_cast<size_t>(loadoutIndex)));
}

void LoadoutSlot::OnSaveLoadoutButtonClicked() {
    loadout.sandboxSettingsModel = SandboxManager::GetSandboxSettingsModel();
    SaveLoadout();
    weaponLoadout->UpdateWeaponLoadout(loadout);
    DisplayManager::Instance()->CreateTextPopup(LocalizedString("sandbox.setup_saved"), true)->SetSuccessPanel();
}

void LoadoutSlot::OnLoadLoadoutButtonClicked() {
    if (loadout.sandboxSettingsModel) SandboxManager::Instance()->LoadSettings(*loadout.sandboxSettingsModel);
}

void LoadoutSlot::OnShareLoadoutButtonClicked() {
    try {
        std::string link = SandboxLoadoutLinkUtility::CreateLink(loadout);
        services::Clipboard::Copy(loadoutLinkMessageL.Value() + " " + loadout.loadoutName + "\n" + link);
        DisplayManager::Instance()->CreateTextPopup(LocalizedString("settings.copied"), true)->SetSuccessPanel();
    } catch (const std::exception& error) {
        CLogger::LogError(error.what());  // a name may be too long to travel
    }
}

// --- its name

void LoadoutSlot::ShowName(bool editing) {
    Write(loadoutNameText, loadout.ShownName());
    loadoutNameText->object->SetActive(!editing);
    editLoadoutNameButton->object->SetActive(!editing);
    loadoutNameInputField->object->SetActive(editing);
}

void LoadoutSlot::EditLoadoutName() {
    ShowName(true);
    loadoutNameInputField->SetText(loadout.loadoutName);
    loadoutNameInputField->Begin();
}

void LoadoutSlot::OnLoadoutNameEndEdit(const std::string& text) {
    constexpr const char* kSpace = " \t\r\n";
    size_t first = text.find_first_not_of(kSpace);
    if (first != std::string::npos) loadout.loadoutName = text.substr(first, text.find_last_not_of(kSpace) - first + 1);
    SaveLoadout();
    ShowName(false);
}

// --- opening it

bool LoadoutSlot::IsLocked() const {
    if (loadoutIndex < 2 || DataManager::LoadBool(Keys::REMOVE_ADS_BUNDLE)) return false;
    return !DataManager::LoadBool(loadoutIndex == 2 ? Keys::SANDBOX_LOADOUT_SLOT_3_UNLOCKED
                                                    : Keys::SANDBOX_LOADOUT_SLOT_4_UNLOCKED);
}

void LoadoutSlot::UpdateLoadoutButtonsAndState() {
    bool open = !IsLocked(), filled = open && loadout.sandboxSettingsModel;
    for (Ref<Image> place : weaponLoadout->WeaponSlotsPreviewImages()) place->object->Parent()->SetActive(open);
    unlockLoadoutObject->SetActive(!open);
    for (Ref<Button> button : {editLoadoutNameButton, saveLoadoutButton}) button->SetEnabled(open);
    for (Ref<Button> button : {loadLoadoutButton, shareLoadoutButton}) button->SetEnabled(filled);
}

void LoadoutSlot::WatchAdButtonClicked() {
    auto reward = [third = loadoutIndex == 2] {
        DataManager::Save(true, third ? Keys::SANDBOX_LOADOUT_SLOT_3_UNLOCKED : Keys::SANDBOX_LOADOUT_SLOT_4_UNLOCKED);
    };
    if (IsLocked()) AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::SandboxLoadoutSlot, reward);
}
void LoadoutSlot::BuyPremiumButtonClicked() { SandboxAdOverlayPopup::OpenNoAdsBundle(shopBundlePopupTemplate); }

}  // namespace Zandrel
