#include "game/collection/balances/GoldManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/widgets/Hints.h"
#include "game/menu/MenuScreenTabManager.h"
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
COMPONENT(WeaponPathSlotTutorial);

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
COMPONENT(WeaponPathTutorialManager);

namespace {
constexpr float kDark = 0.3f, kFade = 0.1f;
using State = WeaponPathSlot::SlotState;

/// A finger whose tip is on the middle of the button.
Ref<TapTutorial> PointAt(Ref<Button> button, Ref<TapTutorial> tapTutorialTemplate) {
    constexpr Vec2 kBelowTip{20, -40};
    Ref<TapTutorial> finger = Instantiate(tapTutorialTemplate, button->object);
    finger->object->SetAnchoredPosition(kBelowTip);
    return finger->SetMode(TapTutorial::Mode::Tap);
}
}  // namespace

// --- one weapon

void WeaponPathSlotTutorial::StartTutorial() {
    if (weaponPathSlot) return;
    weaponPathSlot = object->Find<WeaponPathSlot>();
    weaponPathSlot->OnSlotCenteredEvent.Add(this, &WeaponPathSlotTutorial::HighlightElement);
    weaponPathSlot->OnSlotUncenteredEvent.Add(this, &WeaponPathSlotTutorial::HideHighlight);
    DisplayManager::OnAllPopupsRemoved.Add(this, &WeaponPathSlotTutorial::HighlightElement);
    MenuScreenTabManager::onOpeningTab.Add(this, &WeaponPathSlotTutorial::OnOpeningTab);
    MenuScreenTabManager::onTabOpened.Add(this, &WeaponPathSlotTutorial::OnTabOpened);
    KeepUpToDate(this, &WeaponPathSlotTutorial::HighlightElement);
}

/// Behind the veil nothing else can be pressed, so he must be able to pay.
bool WeaponPathSlotTutorial::CanGuide() const {
    Ref<WeaponCustomization> weapon = weaponPathSlot->AssignedWeaponData()->GetDefaultWeaponCustomization();
    return weaponPathSlot->State() == State::CanBeBought && weaponPathSlot->IsSlotCentered() &&
           MenuScreenTabManager::Instance()->ActiveTab() == weaponPathSlot->WeaponPathManager()->TabType() &&
           !DisplayManager::Instance()->IsPopupShowing() && GoldManager::Instance()->Value() >= weapon->ItemPrice();
}

void WeaponPathSlotTutorial::HighlightElement() {
    if (weaponPathSlot->State() == State::UnlockedButNotSelected || weaponPathSlot->State() == State::Selected)
        return EndTutorial();
    if (finger || !CanGuide()) return;
    DisplayManager::Instance()->HighlightElement(purchaseButton->object, kDark, kFade);
    finger = PointAt(purchaseButton, tapTutorialTemplate);
    purchaseButton->onClick.Add(this, &WeaponPathSlotTutorial::ResetTapFinger);
}

void WeaponPathSlotTutorial::HideHighlight() {
    if (!finger) return;
    showAgainRoutine.Stop();
    purchaseButton->onClick.Remove(this, &WeaponPathSlotTutorial::ResetTapFinger);
    Destroy(Ref<Object>(finger->object));
    finger = {};
    if (DisplayManager::Instance()) DisplayManager::Instance()->DisableHighlight(kFade);
}

void WeaponPathSlotTutorial::ResetTapFinger() {
    finger->object->SetActive(false);
    showAgainRoutine.Stop();
    showAgainRoutine = ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            finger->object->SetActive(true);
            finger->SetMode(TapTutorial::Mode::Tap);
        },
        tapFingerReappearDelay);
}

void WeaponPathSlotTutorial::EndTutorial() {
    HideHighlight();
    onTutorialEnded.TakeAll().Raise();  // once, whatever else is heard before it is gone
    Destroy(Ref<WeaponPathSlotTutorial>(this));
}

// --- all of them

void WeaponPathTutorialManager::OnCreated() {
    if (weaponPathManager->IsInitialized()) return InitializeWeaponSlots();
    weaponPathManager->OnInitialized.Add(this, &WeaponPathTutorialManager::InitializeWeaponSlots);
}

void WeaponPathTutorialManager::InitializeWeaponSlots() {
    const std::vector<Ref<WeaponPathSlotElement>>& slots = weaponPathManager->AllSlots();
    for (int index : tutorialSlotIndexes) {
        if (index < 0 || index >= static_cast<int>(slots.size())) continue;
        if (Ref<WeaponPathSlot> slot = slots[static_cast<size_t>(index)].As<WeaponPathSlot>())
            tutorialSlots.push_back(slot);
    }
}

void WeaponPathTutorialManager::OnStarted() {
    if (!HasTutorialWeapon()) return;
    TryStartTutorial();
    PlayerLevelManager::OnLevelChange.Add(this, &WeaponPathTutorialManager::OnPlayerLevelChanged);
}

bool WeaponPathTutorialManager::HasTutorialWeapon() const {
    return std::any_of(tutorialSlots.begin(), tutorialSlots.end(),
                       [](auto& slot) { return !slot->AssignedWeaponData()->IsUnlocked(); });
}

Ref<WeaponPathSlot> WeaponPathTutorialManager::FindNextTutorialSlot() const {
    auto next = std::find_if(tutorialSlots.begin(), tutorialSlots.end(),
                             [](auto& slot) { return slot->State() == State::CanBeBought; });
    return next == tutorialSlots.end() ? Ref<WeaponPathSlot>() : *next;
}

/// One guide at a time.
bool WeaponPathTutorialManager::TryStartTutorial() {
    if (activeTutorial) return true;
    Ref<WeaponPathSlot> slot = FindNextTutorialSlot();
    if (!slot) return false;
    activeTutorial = slot->object->Find<WeaponPathSlotTutorial>();
    activeTutorial->onTutorialEnded.Add(this, &WeaponPathTutorialManager::OnTutorialEnded);
    activeTutorial->StartTutorial();
    return true;
}

void WeaponPathTutorialManager::OnTutorialEnded() {
    activeTutorial = {};
    if (!TryStartTutorial())
        DisplayManager::OnAllPopupsRemoved.Add(this, &WeaponPathTutorialManager::StartMenuButtonTutorial);
}

// --- and back

void WeaponPathTutorialManager::StartMenuButtonTutorial() {
    DisplayManager::OnAllPopupsRemoved.Remove(this, &WeaponPathTutorialManager::StartMenuButtonTutorial);
    if (MenuScreenTabManager::Instance()->ActiveTab() != weaponPathManager->TabType()) return;  // he has found the way
    DisplayManager::Instance()->HighlightElement(weaponPathCloseButton->object, kDark, kFade);
    activeMenuButtonTapTutorial = PointAt(weaponPathCloseButton, tapTutorialTemplate);
    weaponPathCloseButton->onClick.Add(this, &WeaponPathTutorialManager::EndMenuButtonTutorial);
}

void WeaponPathTutorialManager::EndMenuButtonTutorial() {
    weaponPathCloseButton->onClick.Remove(this, &WeaponPathTutorialManager::EndMenuButtonTutorial);
    DisplayManager::Instance()->DisableHighlight(kFade);
    Destroy(Ref<Object>(activeMenuButtonTapTutorial->object));
}

}  // namespace Zandrel
