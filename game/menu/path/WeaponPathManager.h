#pragma once

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponPathOrderData.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/menu/Tab.h"

namespace Zandrel {

class ActionSlotFocusButton;
class CrownPathSlot;
class EmptyPathSlot;
class WeaponPathSlot;
class WeaponPathSlotElement;
struct PathPreview;

enum class WeaponPathType { Standard, Special };

/// The weapons of one experience track side by side, from the start to the crown. One of them is where the player
/// should look next: a weapon that he can buy, or the crown.
class WeaponPathManagerBase : public Component {
public:
    Event<> OnInitialized;
    virtual Tab TabType() const = 0;
    virtual WeaponPathType PathType() const = 0;
    virtual LevelTrack& GetLevelManager() const = 0;

    bool IsInitialized() const { return isInitialized; }
    const std::vector<Ref<WeaponPathSlotElement>>& AllSlots() const { return allSlots; }
    const std::vector<Ref<WeaponPathSlot>>& WeaponSlots() const { return weaponSlots; }
    Ref<WeaponPathOrderData> OrderData() const { return weaponPathOrderData; }
    /// Empty before there are slots.
    std::optional<PathPreview> GetActionSlotPreview() const;

    /// The path opens at this weapon the next time, whatever its state.
    static void SetScrollToWeapon(WeaponPathType path, Ref<WeaponData> weapon) { (*scrollToWeapon)[path] = weapon; }
    void ScrollToActionSlot();
    void UpdateActionSlot();
    void ClaimCrown();

protected:
    void OnCreated() override;
    virtual void RaiseCrownClaimed(int level) = 0;

private:
    Ref<WeaponData> ScrollToWeapon() const;
    int FindActionSlot() const;
    bool OpensAnew(Tab tab) const;
    void WillTransition(Tab tab);
    void OnTabActive(Tab tab);
    void Refresh();
    void OnSlotCentered(int panel, int before);
    void UpdateActionSlotButton();
    void ResetActionSlotButtons();
    void Show(Ref<ActionSlotFocusButton> button, bool shown);

    Ref<WeaponPathOrderData> weaponPathOrderData;
    Ref<EmptyPathSlot> emptySlotTemplate;
    Ref<WeaponPathSlot> weaponSlotTemplate;
    Ref<CrownPathSlot> crownSlotTemplate;
    Ref<Object> slotParent;
    Ref<SnapList> scrollView;
    Ref<ActionSlotFocusButton> actionSlotButtonLeft, actionSlotButtonRight;
    Ref<Sound> scrollSound;
    EDITOR_FIELDS(WeaponPathManagerBase, Component, weaponPathOrderData, emptySlotTemplate, weaponSlotTemplate,
                  crownSlotTemplate, slotParent, scrollView, actionSlotButtonLeft, actionSlotButtonRight, scrollSound)

    static inline PerRun<std::map<WeaponPathType, Ref<WeaponData>>> scrollToWeapon;
    std::vector<Ref<WeaponPathSlotElement>> allSlots;
    std::vector<Ref<WeaponPathSlot>> weaponSlots;
    bool isInitialized = false;
    int actionSlot = 0;
};

template <class TLevelManager>
class WeaponPathManagerOf : public WeaponPathManagerBase {
public:
    static inline StaticEvent<int>& OnCrownClaimed = TLevelManager::OnCrownClaimed;
    LevelTrack& GetLevelManager() const override { return *TLevelManager::Instance(); }

protected:
    void RaiseCrownClaimed(int level) override { OnCrownClaimed.Raise(level); }
};

class WeaponPathManager : public WeaponPathManagerOf<PlayerLevelManager> {
public:
    Tab TabType() const override { return Tab::WeaponPath; }
    WeaponPathType PathType() const override { return WeaponPathType::Standard; }
    EDITOR_FIELDS(WeaponPathManager, WeaponPathManagerBase)
};

/// Covered until the player is far enough for star experience.
class SpecialWeaponPathManager : public WeaponPathManagerOf<SpecialLevelManager> {
public:
    Tab TabType() const override { return Tab::SpecialWeaponPath; }
    WeaponPathType PathType() const override { return WeaponPathType::Special; }

protected:
    void OnStarted() override;

private:
    void UpdateLayout();
    Ref<Object> lockedOverlay, statusBar;
    Ref<Label> unlockInfoText;
    LocalizedString unlockInfoStringL;
    EDITOR_FIELDS(SpecialWeaponPathManager, WeaponPathManagerBase, lockedOverlay, statusBar, unlockInfoText,
                  unlockInfoStringL)
};

}  // namespace Zandrel
