#pragma once

#include "game/foundation/TimerDateTime.h"
#include "game/foundation/popups/DisplayManager.h"

namespace Zandrel {

class DynamicSidebarItem;

/// The shortcuts at the side of the menu. Many of them are only there while there is a reason; with too many the column
/// scrolls.
class DynamicSidebar : public Component {
public:
    enum class ItemType {
        Default,
        Leaderboard,
        Discord,
        Notifications,
        PremiumPathOffer,
        RateApp,
        SpecialAdOffer,
        LevelTicketOffer,
        LuckyWheel,
        Course
    };
    void InstantiateItem(Ref<DynamicSidebarItem> itemTemplate);
    void AddItem(Ref<DynamicSidebarItem> item);
    void RemoveItem(Ref<DynamicSidebarItem> item);

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    int OrderOf(Ref<DynamicSidebarItem> item) const;
    void Sort();
    void Arrange();
    void OnCentred(int panel, int);

    std::vector<Ref<DynamicSidebarItem>> fixedItems;
    std::vector<ItemType> itemTypeSortOrder;
    Ref<SnapList> scrollSnap;
    Ref<Object> mask;
    int topAndBottonMargins = 0, shrinkMaskBy = 0, dynamicSidebarItemHeight = 0;
    std::vector<int> positionForElements;
    int startPaginationAt = 6;
    Ref<Object> upArrow, downArrow;
    EDITOR_FIELDS(DynamicSidebar, Component, fixedItems, itemTypeSortOrder, scrollSnap, mask, topAndBottonMargins,
                  shrinkMaskBy, dynamicSidebarItemHeight, positionForElements, startPaginationAt, upArrow, downArrow)
    std::vector<Ref<DynamicSidebarItem>> items;
    bool areAllStartingElementsAdded = false;
};
ENUM_NAMES(DynamicSidebar::ItemType, Default, Leaderboard, Discord, Notifications, PremiumPathOffer, RateApp,
           SpecialAdOffer, LevelTicketOffer, LuckyWheel, Course)

/// A shortcut: it opens a popup.
class DynamicSidebarItem : public Component {
public:
    virtual DynamicSidebar::ItemType Type() const = 0;
    void ShowBadge(bool on) { badge->SetActive(on); }
    void RemoveItem();
    void SetSidebar(Ref<DynamicSidebar> bar) { sidebar = bar; }

protected:
    void OnStarted() override;
    /// Fills what it has opened.
    virtual void Fill(Ref<UIPopup>) {}

private:
    void OnButtonClicked() {
        if (Ref<UIPopup> opened = DisplayManager::Instance()->CreatePopup(popup)) Fill(opened);
    }
    Ref<Button> button;
    Ref<Object> badge;
    Ref<UIPopup> popup;
    EDITOR_FIELDS(DynamicSidebarItem, Component, button, badge, popup)
    Ref<DynamicSidebar> sidebar;
};

/// One that is there until its time is up.
class TimedDynamicSidebarItem : public DynamicSidebarItem {
protected:
    /// Counts to that moment; removes the shortcut at once without one.
    void CountTo(std::optional<DateTime> end);

private:
    Ref<Label> timerLabel;
    EDITOR_FIELDS(TimedDynamicSidebarItem, DynamicSidebarItem, timerLabel)
    Ref<TimerDateTime> timerDateTime;
};

}  // namespace Zandrel
