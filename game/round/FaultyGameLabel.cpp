#include "game/round/FaultyGameLabel.h"

#include "engine/Scenes.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/DataManager.h"

namespace Zandrel {

COMPONENT(FaultyGameLabel);

void FaultyGameLabel::OnFrame() {
    if (faultyGameLabel && faultyGameLabel->PressedLink() == "email") OpenEmailDialog();
}

void FaultyGameLabel::OpenEmailDialog() {
    std::string selected = DataManager::LoadString(DataManagerKeys::SELECTED_WEAPON), weaponName, skinName;
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        if (weapon->Id() != selected) continue;
        weaponName = weapon->Name();
        if (Ref<WeaponCustomization> skin = weapon->GetSelectedWeaponCustomization()) skinName = skin->Name();
    }
    Assistant::OpenMail("Bug Report - Weapon Broken",
                        "Hello, the following weapon is broken: " + weaponName + "\nThe selected skin is: " + skinName +
                            "\nI'm in gamemode: " + engine::Scenes::ActiveName() + "\n\n" +
                            Assistant::GetBugEmailInfo() + "\n\nError message: " + errorMessage);
}

}  // namespace Zandrel
