#pragma once

#include "engine/Image.h"
#include "game/collection/Unlockable.h"

namespace Zandrel {

class BackgroundCustomization;
class WeaponCustomization;
class WeaponData;

/// Some weapons' moving pictures sit a little beside the others.
struct WeaponCustomizationOffsets {
    Ref<WeaponData> weaponData;
    Vec2 previewAnimationPosOffset;
    RECORD_FIELDS(WeaponCustomizationOffsets, weaponData, previewAnimationPosOffset)
};

/// What an offer says about its weapon, on labels of their own.
struct WeaponFacts {
    Ref<Label> tier, level, value, powerup;
    LocalizedString levelTextL, powerupL, starterL;
    void Show(const WeaponData& weapon) const;
};

/// The picture of something that the player can own: moving where it has an animation, else still.
struct WeaponPreview {
    static void Show(const Unlockable& item, Ref<Image> still, Ref<Animator> moving);
    static void Show(Ref<Picture> picture, Ref<Clips> animation, Ref<Image> still, Ref<Animator> moving);
    /// As the item wants to lie, with the shadow that belongs to it; else at the screen's own angle.
    static void Turn(const Unlockable& item, Ref<Image> still, float usualAngle);
    /// A scenery's two layers, in the colour that they have at the beginning of a round.
    static void ShowScenery(const BackgroundCustomization& scenery, Ref<Image> base, Ref<Image> grid);
    /// "Level 7", how else it is had, or that every player has it from the start.
    static std::string LevelText(const Unlockable& item, LocalizedString level, LocalizedString starter);
    /// By how much more gold and XP a round pays with it: "+12%".
    static std::string CurrencyBonusText(const WeaponData& weapon);
    /// By how far the moving picture of this look is moved: by its own way, and by that of its weapon on this screen.
    static Vec2 OffsetOf(const std::vector<WeaponCustomizationOffsets>& offsets, Ref<WeaponCustomization> skin);
};

}  // namespace Zandrel
