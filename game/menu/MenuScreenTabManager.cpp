#include "game/menu/MenuScreenTabManager.h"

#include "engine/Scenes.h"
#include "game/collection/Background.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuScreen.h"
#include "game/menu/home/GameModeScrollView.h"
#include "game/menu/path/WeaponPathManager.h"

namespace Zandrel {

COMPONENT(MenuScreenTabManager);
COMPONENT(MenuTabButton);

namespace {
constexpr float kTransitionVolume = 0.25f;
bool IsInMenu() { return engine::Scenes::ActiveIndex() == static_cast<int>(Scenes::Menu); }
}  // namespace

// --- set-up

void MenuScreenTabManager::OnStarted() {
    InitializeTabs();
    ShowColour(0);
    Background::OnColorTargetChanged.Add(this, &MenuScreenTabManager::OnColorTargetChanged);
    if (InitialTab != Tab::Menu) OpenTab(InitialTab);
    InitialTab = Tab::Menu;
}

void MenuScreenTabManager::OnDisposed() {
    InitialTab = Tab::Menu;
    Singleton::OnDisposed();
}

void MenuScreenTabManager::InitializeTabs() {
    if (std::exchange(isInitialized, true)) return;
    for (const TabData& data : tabs) {
        data.menuScreen->object->SetActive(true);
        data.menuScreen->SetupMenuElement();
        bool isShown = data.tab == Tab::Menu;
        data.menuScreen->MainCanvas()->SetEnabled(isShown);
        isShown ? data.menuScreen->OnMenuScreenEnabled() : data.menuScreen->OnMenuScreenDisabled();
    }
}

const MenuScreenTabManager::TabData& MenuScreenTabManager::DataOf(Tab tab) const {
    auto found = std::find_if(tabs.begin(), tabs.end(), [tab](const TabData& data) { return data.tab == tab; });
    if (found == tabs.end()) throw ProgramError("the menu has no such tab");
    return *found;
}

void MenuScreenTabManager::ShowColour(float seconds) {
    Ref<Background> target = Background::ColorTarget;
    if (!isInitialized || !target) return;
    Colour colour = DataOf(activeTab).backgroundColor;
    seconds > 0 ? target->FadeColor(colour, seconds, true) : target->SetColor(colour);
}

// --- from tab to tab

Vec2 MenuScreenTabManager::OffsetOf(Transition transition) const {
    Vec2 size = rootRT->Size();
    switch (transition) {
        case Transition::HorizontalLeft: return {-size.x, 0};
        case Transition::HorizontalRight: return {size.x, 0};
        case Transition::VerticalUp: return {0, size.y};
        case Transition::VerticalDown: return {0, -size.y};
        default: return {};
    }
}

void MenuScreenTabManager::OpenTab(Tab tabToOpen, bool openingPreviouslyActiveTab) {
    if (!isInitialized || tabMoving || tabToOpen == activeTab) return;
    const TabData &now = DataOf(tabToOpen), &before = DataOf(activeTab);
    previousActiveTab = std::exchange(activeTab, tabToOpen);
    if (!openingPreviouslyActiveTab) previousActiveTabs.push_back(previousActiveTab);
    tabMoving = true;
    onOpeningTab.Raise(tabToOpen);
    ShowColour(transitionDuration);
    Sounds()->PlayAudioClip(transitionSound, kTransitionVolume);
    DataManager::SaveSavefile();

    bool byOld = openingPreviouslyActiveTab || now.moveInTransition == Transition::None;
    Vec2 offset = OffsetOf(byOld ? before.moveOutTransition : now.moveInTransition);
    Ref<MenuScreen> in = now.menuScreen, out = before.menuScreen;
    in->MainCanvas()->SetEnabled(true);
    in->MainCanvasRT()->SetAnchoredPosition(offset);
    MoveAnchoredTo(out->MainCanvasRT(), -offset, transitionDuration).Then(For(this, [out] {
        out->MainCanvas()->SetEnabled(false);
        out->OnMenuScreenDisabled();
    }));
    MoveAnchoredTo(in->MainCanvasRT(), {}, transitionDuration).Then(For(this, [this, in] {
        tabMoving = false;
        in->OnMenuScreenEnabled();
        onTabOpened.Raise(activeTab);
    }));
}

void MenuScreenTabManager::OpenPreviouslyActiveTab() {
    Tab tab = Tab::Menu;
    if (!previousActiveTabs.empty()) {
        tab = previousActiveTabs.back();
        previousActiveTabs.pop_back();
    }
    OpenTab(tab, true);
}

void MenuScreenTabManager::OpenMenu(bool closeAllPopups) {
    OpenTab(Tab::Menu);
    if (closeAllPopups) DisplayManager::Instance()->RemoveAllPopups();
}
void MenuScreenTabManager::OpenMenu(Gamemode gamemodeToFocus, bool closeAllPopups) {
    menuManager->GetGameModeScrollView()->FocusOnGamemode(gamemodeToFocus);
    OpenMenu(closeAllPopups);
}

void MenuScreenTabManager::OpenShop(bool closeAllPopups) {
    OpenTab(Tab::Shop);
    if (closeAllPopups) DisplayManager::Instance()->RemoveAllPopups();
}
void MenuScreenTabManager::OpenShop(Shop::Section section, std::optional<ProductsIAP> productToHighlight,
                                    bool closeAllPopups) {
    Shop::Instance()->OpenSectionOrOpenSectionOnceOpened(section, productToHighlight);
    OpenShop(closeAllPopups);
}

// --- from anywhere

void MenuScreenTabManager::OpenEventMenuFromAnywhere() {
    if (IsInMenu()) return Instance()->OpenTab(Tab::EventMenu);
    InitialTab = Tab::EventMenu;
    SceneFadeManager::Instance()->FadeToScene(Scenes::Menu);
}

void MenuScreenTabManager::OpenShopFromAnywhere(Shop::Section section, std::optional<ProductsIAP> productToHighlight) {
    if (IsInMenu()) {
        if (Instance()->activeTab != Tab::Shop) Instance()->OpenShop(section, productToHighlight, true);
        return;
    }
    InitialTab = Tab::Shop;
    Shop::OpenAtSectionOnceOpened(section);
    Shop::HighlightBundleOnceOpened(productToHighlight);
    SceneFadeManager::Instance()->FadeToScene(Scenes::Menu);
}

void MenuScreenTabManager::LeadToShop(Shop::Section section) {
    IsInMenu() ? Instance()->OpenShop(section, {}, true) : OpenShopFromAnywhere(section, {});
}

void MenuScreenTabManager::LeadToGamemode(Gamemode gamemode) {
    if (IsInMenu()) return Instance()->OpenMenu(gamemode, true);
    GameModeScrollView::FocusOnceOpened(gamemode);
    SceneFadeManager::Instance()->FadeToScene(Scenes::Menu);
}

void MenuScreenTabManager::OpenSuitableWeaponPathFromAnywhere(Ref<WeaponData> scrollToWeapon) {
    bool special = SpecialLevelManager::ContainsWeapon(scrollToWeapon);
    Tab tab = special ? Tab::SpecialWeaponPath : Tab::WeaponPath;
    WeaponPathManagerBase::SetScrollToWeapon(special ? WeaponPathType::Special : WeaponPathType::Standard,
                                             scrollToWeapon);
    if (!IsInMenu()) {
        InitialTab = tab;
        SceneFadeManager::Instance()->FadeToScene(Scenes::Menu);
        return;
    }
    Ref<WeaponPathManagerBase> path = special ? Instance()->specialWeaponPath : Instance()->weaponPath;
    path->UpdateActionSlot();
    Instance()->activeTab == tab ? path->ScrollToActionSlot() : Instance()->OpenTab(tab);
}

// --- the bar

void MenuTabButton::OnCreated() {
    face = object->Find<Image>()->picture;
    colour = label->colour;
    MenuScreenTabManager::onOpeningTab.Add(this, &MenuTabButton::Show);
    Show(Tab::Menu);
}

void MenuTabButton::Show(Tab open) {
    constexpr Vec2 kOpen{196, 100}, kClosed{180, 80};
    constexpr float kOpenIcon = 46, kClosedIcon = 36, kOpenText = 24, kClosedText = 20;
    bool isOpen = open == tab;
    float iconSize = isOpen ? kOpenIcon : kClosedIcon;
    object->SetSize(isOpen ? kOpen : kClosed);
    object->Find<Image>()->picture = isOpen ? openFace : face;
    icon->object->SetSize({iconSize, iconSize});
    label->SetFontSize(isOpen ? kOpenText : kClosedText);
    label->SetColour(isOpen ? kInk : colour);
}

}  // namespace Zandrel
