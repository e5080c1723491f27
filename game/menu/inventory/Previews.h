#pragma once

#include "game/collection/BoxData.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPreview.h"

namespace Zandrel {

/// An item at rest: its name and its picture, turned and with its shadow, or moving.
class ItemPreview : public Component {
protected:
    void ShowPicture(const Unlockable& item, Vec2 movingOffset);
    Ref<Object> sandboxModeButton;
    Ref<Image> previewImage;

private:
    bool rotatePreviewImage = false;
    Ref<Animator> previewAnimator;
    Ref<Object> previewAnimatorRT;
    EDITOR_FIELDS(ItemPreview, Component, sandboxModeButton, rotatePreviewImage, previewImage, previewAnimator,
                  previewAnimatorRT)
    struct Defaults {
        Vec2 movingPlace;
        float angle;
    };
    std::optional<Defaults> defaults;
};

class WeaponPreviewDisplay : public ItemPreview {
public:
    void UpdatePreview(Ref<WeaponData> weapon);

protected:
    /// The look in which it is shown: the one that the player wears.
    virtual Ref<WeaponCustomization> LookOf(const WeaponData& weapon) const {
        return weapon.GetSelectedOrDefaultWeaponCustomization();
    }

private:
    Ref<Label> weaponName;
    std::vector<WeaponCustomizationOffsets> weaponCustomizationOffsets;
    EDITOR_FIELDS(WeaponPreviewDisplay, ItemPreview, weaponName, weaponCustomizationOffsets)
};

class BoxPreviewDisplay : public ItemPreview {
public:
    void UpdatePreview(Ref<BoxData> box);

private:
    Ref<Label> boxName, boxDescription;
    EDITOR_FIELDS(BoxPreviewDisplay, ItemPreview, boxName, boxDescription)
};

}  // namespace Zandrel
