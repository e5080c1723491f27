#include "game/menu/inventory/Previews.h"

#include "game/collection/WeaponCustomization.h"
#include "game/menu/inventory/SandboxModeButton.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ItemPreview);
COMPONENT(WeaponPreviewDisplay);
COMPONENT(BoxPreviewDisplay);

void ItemPreview::ShowPicture(const Unlockable& item, Vec2 movingOffset) {
    if (!defaults) defaults = {previewAnimatorRT->AnchoredPosition(), previewImage->object->LocalAngle()};
    WeaponPreview::Show(item, previewImage, previewAnimator);
    previewAnimatorRT->SetAnchoredPosition(defaults->movingPlace + movingOffset);
    if (rotatePreviewImage) WeaponPreview::Turn(item, previewImage, defaults->angle);
}

void WeaponPreviewDisplay::UpdatePreview(Ref<WeaponData> weapon) {
    if (sandboxModeButton) {
        sandboxModeButton->SetActive(true);
        sandboxModeButton->Find<SandboxModeButton>()->SetWeapon(weapon);
    }
    if (weaponName) Write(weaponName, weapon->UnlockableName());
    Ref<WeaponCustomization> skin = LookOf(*weapon);
    ShowPicture(*skin, WeaponPreview::OffsetOf(weaponCustomizationOffsets, skin));
}

void BoxPreviewDisplay::UpdatePreview(Ref<BoxData> box) {
    if (sandboxModeButton) sandboxModeButton->SetActive(false);
    Write(boxName, box->UnlockableName());
    boxDescription->object->SetActive(true);
    Write(boxDescription, box->BoxDescription());
    ShowPicture(*box, {});
}

}  // namespace Zandrel
