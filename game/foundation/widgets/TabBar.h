#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Several screens in one place, of which a row of buttons shows one.
class TabBar : public Component {
public:
    Event<int> OnTabChanged;
    /// Begins with the given tab, or with its own for -1. A picture replaces that of all buttons.
    void Initialize(Ref<Picture> sprite, int activeTabIndex = -1);
    void SwitchToTab(int index);
    void ChangeTabBarSprite(Ref<Picture> sprite);
    /// Hides a tab's button, and leaves the tab if it is open.
    void ManipulateTabBarButton(Ref<Button> button, bool enable);

protected:
    void OnStarted() override {
        if (autoInitialize) Initialize({});
    }

private:
    struct TabGroup {
        Ref<Button> tabButton;
        Ref<Image> buttonImage;
        Ref<Object> tabScreen;
        RECORD_FIELDS(TabGroup, tabButton, buttonImage, tabScreen)
    };
    void Show(int index);

    bool autoInitialize = false;
    int activeTabOnStart = 0;
    Colour inactiveTabColor;
    std::vector<TabGroup> tabGroups;
    EDITOR_FIELDS(TabBar, Component, autoInitialize, activeTabOnStart, inactiveTabColor, tabGroups)
    bool listens = false;
};

}  // namespace Zandrel
