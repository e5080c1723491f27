#pragma once

#include "game/collection/RewardType.h"
#include "game/menu/Tab.h"
#include "game/menu/shop/Shop.h"

namespace Zandrel {

class MenuManager;
class MenuScreen;
class WeaponData;
class WeaponPathManagerBase;

/// Shows one tab of the menu at a time: slides from one to the next, remembers the way back, and lets screens elsewhere
/// say with which tab the menu begins.
class MenuScreenTabManager : public Singleton<MenuScreenTabManager> {
public:
    static inline StaticEvent<Tab> onOpeningTab;  ///< before anything moves
    static inline StaticEvent<Tab> onTabOpened;   ///< it has arrived
    static inline PerRun<Tab> InitialTab = Tab::Menu;
    Tab ActiveTab() const { return activeTab; }
    Tab PreviousActiveTab() const { return previousActiveTab; }

    /// Does nothing while another one moves.
    void OpenTab(Tab tabToOpen, bool openingPreviouslyActiveTab = false);
    void OpenPreviouslyActiveTab();
    void OpenHome() { OpenMenu(true); }
    void OpenMenu(bool closeAllPopups);
    void OpenMenu(Gamemode gamemodeToFocus, bool closeAllPopups);
    void OpenShop(bool closeAllPopups);
    void OpenShop(Shop::Section section, std::optional<ProductsIAP> productToHighlight, bool closeAllPopups);
    void OpenWeaponPath() { OpenTab(Tab::WeaponPath); }
    void OpenSpecialWeaponPath() { OpenTab(Tab::SpecialWeaponPath); }
    void OpenInventory() { OpenTab(Tab::Inventory); }
    void OpenEventMenu() { OpenTab(Tab::EventMenu); }

    // --- also from other scenes, which are left for the menu
    static void OpenEventMenuFromAnywhere();
    static void OpenShopFromAnywhere(Shop::Section section, std::optional<ProductsIAP> productToHighlight);
    /// To where something is had that the player lacks: from any screen, whose popups close.
    static void LeadToShop(Shop::Section section);
    static void LeadToGamemode(Gamemode gamemode);
    /// On the path to which the weapon belongs, scrolled to it.
    static void OpenSuitableWeaponPathFromAnywhere(Ref<WeaponData> scrollToWeapon);

protected:
    void OnStarted() override;
    void OnDisposed() override;

private:
    enum class Transition { None, HorizontalLeft, HorizontalRight, VerticalUp, VerticalDown };
    struct TabData {
        Tab tab{};
        Ref<MenuScreen> menuScreen;
        Colour backgroundColor;
        Transition moveInTransition{}, moveOutTransition{};
        RECORD_FIELDS(TabData, tab, menuScreen, backgroundColor, moveInTransition, moveOutTransition)
    };
    friend engine::EnumTable<Transition> NamesOf(Transition);

    void InitializeTabs();
    const TabData& DataOf(Tab tab) const;
    void ShowColour(float seconds);
    void OnColorTargetChanged() { ShowColour(0); }
    Vec2 OffsetOf(Transition transition) const;

    Ref<Object> rootRT;
    Ref<MenuManager> menuManager;
    Ref<WeaponPathManagerBase> weaponPath, specialWeaponPath;
    float transitionDuration = 0.1f;  // seconds
    std::vector<TabData> tabs;
    Ref<Sound> transitionSound;
    EDITOR_FIELDS(MenuScreenTabManager, Singleton<MenuScreenTabManager>, rootRT, menuManager, weaponPath,
                  specialWeaponPath, transitionDuration, tabs, transitionSound)
    OPERATIONS(OpenHome, OpenWeaponPath, OpenSpecialWeaponPath, OpenInventory, OpenEventMenu)

    Tab activeTab = Tab::Menu, previousActiveTab = Tab::Menu;
    std::vector<Tab> previousActiveTabs;
    bool isInitialized = false, tabMoving = false;
};

ENUM_NAMES(MenuScreenTabManager::Transition, None, HorizontalLeft, HorizontalRight, VerticalUp, VerticalDown)

/// Leads to a tab, and shows when that one is open.
class MenuTabButton : public Component {
protected:
    void OnCreated() override;

private:
    void Show(Tab open);
    Tab tab{};
    Ref<Image> icon;
    Ref<Label> label;
    Ref<Picture> openFace;
    EDITOR_FIELDS(MenuTabButton, Component, tab, icon, label, openFace)
    Ref<Picture> face;
    Colour colour;
};

/// Leads back to where the player came from.
class MenuScreenCloseButton : public Component {
public:
    void CloseButtonClick();

private:
    EDITOR_FIELDS(MenuScreenCloseButton, Component)
    OPERATIONS(CloseButtonClick)
};

}  // namespace Zandrel
