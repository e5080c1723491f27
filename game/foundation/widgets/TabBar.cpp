#include "game/foundation/widgets/TabBar.h"

namespace Zandrel {

COMPONENT(TabBar);

void TabBar::Initialize(Ref<Picture> sprite, int activeTabIndex) {
    if (activeTabIndex != -1) activeTabOnStart = activeTabIndex;
    if (sprite) ChangeTabBarSprite(sprite);
    Show(activeTabOnStart);
    if (std::exchange(listens, true)) return;
    for (size_t i = 0; i < tabGroups.size(); i++) {
        tabGroups[i].tabButton->onClick.Add(For(this, [this, i] { SwitchToTab(static_cast<int>(i)); }));
    }
}

void TabBar::Show(int index) {
    for (size_t i = 0; i < tabGroups.size(); i++) {
        bool open = static_cast<int>(i) == index;
        if (tabGroups[i].tabScreen) tabGroups[i].tabScreen->SetActive(open);
        tabGroups[i].buttonImage->colour = open ? Colour{} : inactiveTabColor;
        Ref<Label> word = tabGroups[i].tabButton->object->FindInChildren<Label>(true);
        if (word) word->SetColour(open ? kInk : Label::kCream);
    }
}

void TabBar::SwitchToTab(int index) {
    Show(index);
    OnTabChanged.Raise(index);
}

void TabBar::ChangeTabBarSprite(Ref<Picture> sprite) {
    for (const TabGroup& tab : tabGroups) tab.buttonImage->picture = sprite;
}

void TabBar::ManipulateTabBarButton(Ref<Button> button, bool enable) {
    for (const TabGroup& tab : tabGroups) {
        if (tab.tabButton != button) continue;
        tab.tabButton->object->SetActive(enable);
        if (!enable && tab.tabScreen && tab.tabScreen->IsActiveInHierarchy()) SwitchToTab(activeTabOnStart);
        return;
    }
}

}  // namespace Zandrel
