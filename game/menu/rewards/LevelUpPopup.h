#pragma once

#include "engine/Controls.h"
#include "game/collection/WeaponPreview.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/foundation/sound/EventSound.h"

namespace Zandrel {

/// A new level, and the weapon that it opens. It may be the player's already, for money or advertisements.
class LevelUpPopup : public UIPopup {
public:
    enum class EventSoundType { Title, Level, Weapon, Unlock };
    Ref<LevelUpPopup> Initialize(Ref<WeaponData> weapon);
    bool ShowAdditionalOverlays() const override { return false; }

    // --- called by its animation
    void PlaySound(EventSoundType type) { EventSound<EventSoundType>::Play(eventSounds, type); }
    void AnimationCompleted() { animationCompleted = true; }
    /// Not before everything is there.
    void TryClose();

private:
    Ref<Image> previewImage;
    Ref<Animator> previewAnimator;
    Ref<Object> previewAnimatorRT;
    Ref<Image> titleBackground, levelStar;
    Ref<Picture> specialLevelStar;
    Ref<Label> levelLabel, weaponName, whatIsNew;
    Ref<Object> openLock, ownedMark;
    LocalizedString ownedL;
    std::vector<WeaponCustomizationOffsets> weaponCustomizationOffsets;
    std::vector<EventSound<EventSoundType>> eventSounds;
    EDITOR_FIELDS(LevelUpPopup, UIPopup, previewImage, previewAnimator, previewAnimatorRT, titleBackground, levelStar,
                  specialLevelStar, levelLabel, weaponName, whatIsNew, openLock, ownedMark, ownedL,
                  weaponCustomizationOffsets, eventSounds)
    OPERATIONS(PlaySound, AnimationCompleted, TryClose)
    bool animationCompleted = false;
};
ENUM_NAMES(LevelUpPopup::EventSoundType, Title, Level, Weapon, Unlock)

}  // namespace Zandrel
