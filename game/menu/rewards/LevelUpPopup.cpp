#include "game/menu/rewards/LevelUpPopup.h"

#include "game/collection/TierData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(LevelUpPopup);

Ref<LevelUpPopup> LevelUpPopup::Initialize(Ref<WeaponData> weapon) {
    Write(levelLabel, std::to_string(weapon->RequiredPlayerLevel()));
    Write(weaponName, weapon->WeaponName());
    Ref<WeaponCustomization> skin = weapon->GetSelectedOrDefaultWeaponCustomization();
    WeaponPreview::Show(*skin, previewImage, previewAnimator);
    previewAnimatorRT->SetAnchoredPosition(previewAnimatorRT->AnchoredPosition() +
                                           WeaponPreview::OffsetOf(weaponCustomizationOffsets, skin));
    if (Ref<TierData> tier = weapon->Tier()) {
        titleBackground->picture = tier->PreviewImageContainer();
        levelLabel->SetColour(tier->Color());
    }
    if (SpecialLevelManager::ContainsWeapon(weapon)) levelStar->picture = specialLevelStar;
    bool isOwned = weapon->IsUnlocked();
    openLock->SetActive(!isOwned);
    ownedMark->SetActive(isOwned);
    if (isOwned) Write(whatIsNew, ownedL);
    return this;
}

void LevelUpPopup::TryClose() {
    if (animationCompleted) Close();
}

}  // namespace Zandrel
