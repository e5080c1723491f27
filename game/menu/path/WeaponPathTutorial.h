#pragma once

#include "game/foundation/widgets/Hints.h"
#include "game/menu/Tab.h"
#include "game/menu/path/WeaponPathSlots.h"

namespace Zandrel {

/// Shows the player how a weapon of the path is bought: as soon as he could pay for it, everything but its button is
/// dark.
class WeaponPathSlotTutorial : public Component {
public:
    Event<> onTutorialEnded;  ///< the weapon is his
    /// Again does nothing.
    void StartTutorial();

protected:
    void OnDisposed() override { HideHighlight(); }

private:
    /// Whether the player sees the slot and can buy it now.
    bool CanGuide() const;
    void HighlightElement();
    void HideHighlight();
    void EndTutorial();
    void ResetTapFinger();
    void OnSlotStateChanged(int) { HighlightElement(); }
    void OnOpeningTab(Tab) { HideHighlight(); }
    void OnTabOpened(Tab) { HighlightElement(); }

    float tapFingerReappearDelay = 2;  // seconds after a tap
    Ref<Button> purchaseButton;
    Ref<TapTutorial> tapTutorialTemplate;
    EDITOR_FIELDS(WeaponPathSlotTutorial, Component, tapFingerReappearDelay, purchaseButton, tapTutorialTemplate)

    Ref<WeaponPathSlot> weaponPathSlot;  // empty before the start
    Ref<TapTutorial> finger;             // while the button is highlighted
    Routine showAgainRoutine;
};

/// Guides the player to his first weapons of the path, one after the other, and then back out of it. Nothing is saved:
/// it is over once he owns them.
class WeaponPathTutorialManager : public Component {
protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void InitializeWeaponSlots();
    bool HasTutorialWeapon() const;
    Ref<WeaponPathSlot> FindNextTutorialSlot() const;
    bool TryStartTutorial();
    void OnPlayerLevelChanged(int, int) { TryStartTutorial(); }
    void OnTutorialEnded();
    void StartMenuButtonTutorial();
    void EndMenuButtonTutorial();

    Ref<WeaponPathManager> weaponPathManager;
    Ref<Button> weaponPathCloseButton;
    Ref<TapTutorial> tapTutorialTemplate;
    std::vector<int> tutorialSlotIndexes{1};
    EDITOR_FIELDS(WeaponPathTutorialManager, Component, weaponPathManager, weaponPathCloseButton, tapTutorialTemplate,
                  tutorialSlotIndexes)

    std::vector<Ref<WeaponPathSlot>> tutorialSlots;
    Ref<WeaponPathSlotTutorial> activeTutorial;
    Ref<TapTutorial> activeMenuButtonTapTutorial;
};

}  // namespace Zandrel
