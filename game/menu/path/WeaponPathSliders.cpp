#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/path/WeaponPathSlots.h"
#include "game/menu/rewards/ActivateSpecialXPPopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// The road between the slots of a path: full as far as the player has come, with a part of the way to the next weapon.
class PathSliders : public Component {
protected:
    void OnStarted() override { KeepUpToDate(this, &PathSliders::SetPathSlidersInstant); }

private:
    void SetPathSlidersInstant();
    static void SetSliderValues(Ref<Slider> slider, float max, float value) {
        slider->SetMax(max);
        slider->SetValueSilently(value);
    }
    EDITOR_FIELDS(PathSliders, Component)
};
COMPONENT(PathSliders);

void PathSliders::SetPathSlidersInstant() {
    Ref<WeaponPathManagerBase> path = object->Find<WeaponPathManagerBase>();
    const LevelTrack& track = path->GetLevelManager();
    const auto& slots = path->AllSlots();
    int level = track.CurrentLevel(), before = 0;
    bool partShown = false;
    for (Ref<WeaponPathSlotElement> slot : slots) {
        Ref<Slider> slider = slot->GetLevelSlider();
        int needed = slot->GetLevelLock();
        if (slot == slots.front()) {
            slider->object->SetActive(false);
        } else if (slot == slots.back()) {
            bool full = track.MaxLevelReached() && slot.As<CrownPathSlot>()->WeaponToUnlockFirst()->IsUnlocked();
            SetSliderValues(slider, 1, full ? 1 : 0);
        } else if (level >= needed || std::exchange(partShown, true)) {
            SetSliderValues(slider, 1, level >= needed ? 1 : 0);
        } else {
            SetSliderValues(slider, track.GetRequiredXP(before + 1, needed), track.GetTotalCollectedXP(before + 1));
        }
        before = needed;
    }
}

class WeaponPathSliderManager : public PathSliders {
    EDITOR_FIELDS(WeaponPathSliderManager, PathSliders)
};
COMPONENT(WeaponPathSliderManager);
class SpecialWeaponPathSliderManager : public PathSliders {
    EDITOR_FIELDS(SpecialWeaponPathSliderManager, PathSliders)
};
COMPONENT(SpecialWeaponPathSliderManager);

/// Says whether star boxes fly now, and leads to how to bring them.
class SpecialXpStatusBarHandler : public Component {
public:
    void DisplayInfo() {
        if (!activePopup) activePopup = DisplayManager::Instance()->CreatePopup(specialXPActivatePopup);
    }

protected:
    void OnStarted() override { KeepUpToDate(this, &SpecialXpStatusBarHandler::UpdateStatus); }

private:
    void UpdateStatus() {
        bool active = SpecialLevelManager::IsSpecialXpSpawningActive(false);
        Write(statusLabel, active ? textXpActive : textXpInactive);
        infoButtonImage->picture = active ? infoButtonSpriteXpActive : infoButtonSpriteXpInactive;
    }
    Ref<Label> statusLabel;
    Ref<Image> infoButtonImage;
    Ref<Picture> infoButtonSpriteXpActive, infoButtonSpriteXpInactive;
    LocalizedString textXpActive, textXpInactive;
    Ref<ActivateSpecialXPPopup> specialXPActivatePopup;
    EDITOR_FIELDS(SpecialXpStatusBarHandler, Component, statusLabel, infoButtonImage, infoButtonSpriteXpActive,
                  infoButtonSpriteXpInactive, textXpActive, textXpInactive, specialXPActivatePopup)
    OPERATIONS(DisplayInfo)
    Ref<ActivateSpecialXPPopup> activePopup;
};
COMPONENT(SpecialXpStatusBarHandler);

}  // namespace Zandrel
