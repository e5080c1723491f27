#include "game/menu/path/WeaponPathManager.h"

#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/path/WeaponPathSlots.h"
#include "game/menu/rewards/ItemUnlockedPopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(WeaponPathManagerBase);
COMPONENT(WeaponPathManager);
COMPONENT(SpecialWeaponPathManager);

// --- the slots. The list has one more panel before them.

void WeaponPathManagerBase::OnCreated() {
    auto add = [this](Ref<WeaponPathSlotElement> slot) {
        slot->Initialize(this, static_cast<int>(allSlots.size()));
        allSlots.push_back(slot);
    };
    add(Instantiate(emptySlotTemplate, slotParent));
    for (Ref<WeaponData> weapon : weaponPathOrderData->Order()) {
        Ref<WeaponPathSlot> slot = Instantiate(weaponSlotTemplate, slotParent);
        weaponSlots.push_back(slot);
        add(slot);
        slot->SetWeaponData(weapon);
    }
    add(Instantiate(crownSlotTemplate, slotParent));
    for (Ref<WeaponPathSlotElement> slot : allSlots) slot->PostInitialize();
    KeepUpToDate(this, &WeaponPathManagerBase::Refresh);
    MenuScreenTabManager::onOpeningTab.Add(this, &WeaponPathManagerBase::WillTransition);
    MenuScreenTabManager::onTabOpened.Add(this, &WeaponPathManagerBase::OnTabActive);
    scrollView->onCentred.Add(this, &WeaponPathManagerBase::OnSlotCentered);
    isInitialized = true;
    OnInitialized.Raise();
}

// --- the one that matters

Ref<WeaponData> WeaponPathManagerBase::ScrollToWeapon() const {
    auto found = scrollToWeapon->find(PathType());
    return found == scrollToWeapon->end() ? Ref<WeaponData>() : found->second;
}

int WeaponPathManagerBase::FindActionSlot() const {
    if (Ref<WeaponData> wanted = ScrollToWeapon()) {
        for (Ref<WeaponPathSlot> slot : weaponSlots) {
            if (slot->AssignedWeaponData()->Id() == wanted->Id()) return slot->PathIndex();
        }
    }
    for (Ref<WeaponPathSlot> slot : weaponSlots) {
        if (slot->State() == WeaponPathSlot::SlotState::CanBeBought) return slot->PathIndex();
    }
    int crown = static_cast<int>(allSlots.size()) - 1, level = GetLevelManager().CurrentLevel();
    if (GetLevelManager().IsLevelCrownClaimed() || allSlots.back().As<CrownPathSlot>()->Claimable()) return crown;
    for (Ref<WeaponPathSlot> slot : weaponSlots) {
        if (slot->GetLevelLock() == level) return slot->PathIndex();
    }
    return weaponSlots.back()->PathIndex() < level ? weaponSlots.back()->PathIndex() : weaponSlots.front()->PathIndex();
}

void WeaponPathManagerBase::UpdateActionSlot() { actionSlot = FindActionSlot(); }

std::optional<PathPreview> WeaponPathManagerBase::GetActionSlotPreview() const {
    if (allSlots.empty()) return {};
    return allSlots[static_cast<size_t>(actionSlot)]->GetPreview();
}

void WeaponPathManagerBase::ScrollToActionSlot() {
    scrollView->GoTo(actionSlot + 1);
    if (scrollToWeapon->erase(PathType())) UpdateActionSlot();
}

// --- opening the path

bool WeaponPathManagerBase::OpensAnew(Tab tab) const {
    return tab == TabType() && (MenuScreenTabManager::Instance()->PreviousActiveTab() == Tab::Menu || ScrollToWeapon());
}

void WeaponPathManagerBase::WillTransition(Tab tab) {
    if (!OpensAnew(tab)) {
        if (tab == TabType() && scrollView->Index() == 0) scrollView->JumpTo(actionSlot + 1);  // never seen before
        return;
    }
    scrollView->JumpTo(0);
    ResetActionSlotButtons();  // it goes to that slot by itself
    allSlots[static_cast<size_t>(actionSlot)]->SetActionSlot();
    for (Ref<WeaponPathSlotElement> slot : allSlots) slot->PreparePathOpening();
}

void WeaponPathManagerBase::OnTabActive(Tab tab) {
    if (OpensAnew(tab)) return ScrollToActionSlot();
    if (tab == TabType()) return UpdateActionSlotButton();
    if (MenuScreenTabManager::Instance()->PreviousActiveTab() == TabType()) ResetActionSlotButtons();
}

void WeaponPathManagerBase::ResetActionSlotButtons() {
    for (Ref<ActionSlotFocusButton> button : {actionSlotButtonLeft, actionSlotButtonRight}) {
        if (button->object->IsActive()) button->Reset();
    }
}

void WeaponPathManagerBase::OnSlotCentered(int panel, int before) {
    for (Ref<WeaponPathSlotElement> slot : allSlots) slot->OnSlotCentered(panel - 1);
    UpdateActionSlotButton();
    if (panel != before) Sounds()->PlayAudioClip(scrollSound);
}

void WeaponPathManagerBase::UpdateActionSlotButton() {
    int away = scrollView->Index() - 1 - actionSlot;
    Show(actionSlotButtonRight, away < -1);
    Show(actionSlotButtonLeft, away > 1);
}

void WeaponPathManagerBase::Show(Ref<ActionSlotFocusButton> button, bool shown) {
    if (shown) {
        button->MoveIn(*GetActionSlotPreview());
    } else if (button->object->IsActive()) {
        button->MoveOut();
    }
}

// --- what changes

void WeaponPathManagerBase::Refresh() {
    for (Ref<WeaponPathSlotElement> slot : allSlots) slot->Refresh();
    int before = actionSlot;
    UpdateActionSlot();
    if (actionSlot != before) UpdateActionSlotButton();
}

void WeaponPathManagerBase::ClaimCrown() {
    RewardType crown = PathType() == WeaponPathType::Standard ? RewardType::Crown : RewardType::SpecialCrown;
    DisplayManager::Instance()
        ->CreatePopup<ItemUnlockedPopup>(PopupsUI::Type::ItemUnlocked)
        ->Initialize(crown, 1, false);
    GetLevelManager().ClaimLevelCrown();
    RaiseCrownClaimed(GetLevelManager().MaxLevel() + 1);
}

// --- the path of stars

void SpecialWeaponPathManager::OnStarted() { KeepUpToDate(this, &SpecialWeaponPathManager::UpdateLayout); }

void SpecialWeaponPathManager::UpdateLayout() {
    int needed = SpecialLevelManager::Instance()->MinimumSpawnPlayerLevel();
    bool locked = !SpecialLevelManager::Instance()->IsOpen();
    lockedOverlay->SetActive(locked);
    statusBar->SetActive(!locked);
    if (locked) Write(unlockInfoText, unlockInfoStringL.With("$level", std::to_string(needed)));
}

}  // namespace Zandrel
