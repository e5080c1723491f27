#include "game/collection/WeaponPreview.h"

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/TierData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

void WeaponPreview::Show(const Unlockable& item, Ref<Image> still, Ref<Animator> moving) {
    Show(item.PreviewImage(), item.PreviewAnimation(), still, moving);
}
void WeaponPreview::Show(Ref<Picture> picture, Ref<Clips> animation, Ref<Image> still, Ref<Animator> moving) {
    still->object->SetActive(!animation);
    moving->object->SetActive(static_cast<bool>(animation));
    if (animation) {
        if (moving->GetClips() != animation) moving->SetClips(animation);  // else it moves on
    } else {
        still->picture = picture;
    }
}

void WeaponPreview::Turn(const Unlockable& item, Ref<Image> still, float usualAngle) {
    float angle = item.PreviewImageRotation();
    still->object->SetLocalAngle(angle != 0 ? angle : usualAngle);
    if (Ref<Shadow> shadow = still->object->Find<Shadow>())
        shadow->distance = angle != 0 ? item.DropshadowEffectDistance() : Shadow::kUsualDistance;
}

void WeaponPreview::ShowScenery(const BackgroundCustomization& scenery, Ref<Image> base, Ref<Image> grid) {
    bool colourBase = scenery.ChangeColorOfBaseLayerInsteadOfGridLayer();
    base->picture = scenery.BaseLayerSprite();
    grid->picture = scenery.GridLayerSprite();
    base->colour = colourBase ? scenery.NoComboColor() : Colour{};
    grid->colour = colourBase ? Colour{} : scenery.NoComboColor();
}

Vec2 WeaponPreview::OffsetOf(const std::vector<WeaponCustomizationOffsets>& offsets, Ref<WeaponCustomization> skin) {
    for (const WeaponCustomizationOffsets& each : offsets) {
        if (each.weaponData && each.weaponData->Id() == skin->GetWeaponData()->Id())
            return skin->PreviewAnimationPosOffset() + each.previewAnimationPosOffset;
    }
    return skin->PreviewAnimationPosOffset();
}

std::string WeaponPreview::LevelText(const Unlockable& item, LocalizedString level, LocalizedString starter) {
    if (item.HasSpecialUnlockCondition()) return item.SpecialUnlockConditionInfo().Value();
    int needed = item.RequiredPlayerLevel();
    return needed <= 0 ? starter.Value() : level.Value() + " " + std::to_string(needed);
}

std::string WeaponPreview::CurrencyBonusText(const WeaponData& weapon) {
    float multiplier = weapon.GetWeaponLevelable()->GetLevelData(1).stats.CurrencyMultiplier();
    return "+" + std::to_string(RoundHalfToEven((multiplier - 1) * 100)) + "%";
}

void WeaponFacts::Show(const WeaponData& weapon) const {
    Write(tier, weapon.Tier()->TierLocalized());
    Write(level, WeaponPreview::LevelText(weapon, levelTextL, starterL));
    Write(value, WeaponPreview::CurrencyBonusText(weapon));
    Write(powerup, powerupL.Value() + "!");
    for (Ref<Label> label : {tier, value, powerup}) label->SetColour(weapon.Tier()->Color());
    value->object->SetActive(!weapon.IsPowerup());
    powerup->object->SetActive(weapon.IsPowerup());
}

}  // namespace Zandrel
