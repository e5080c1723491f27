#include "game/menu/DynamicSidebar.h"

#include "game/foundation/Timer.h"

namespace Zandrel {

COMPONENT(DynamicSidebar);
COMPONENT(DynamicSidebarItem);
COMPONENT(TimedDynamicSidebarItem);

// --- the column

void DynamicSidebar::OnCreated() {
    for (Ref<DynamicSidebarItem> item : fixedItems) {
        if (item) AddItem(item);
    }
    scrollSnap->onCentred.Add(this, &DynamicSidebar::OnCentred);
}

void DynamicSidebar::OnStarted() {
    areAllStartingElementsAdded = true;
    Sort();
    Arrange();
}

void DynamicSidebar::InstantiateItem(Ref<DynamicSidebarItem> itemTemplate) {
    AddItem(Instantiate(itemTemplate, scrollSnap->Content()));
}

void DynamicSidebar::AddItem(Ref<DynamicSidebarItem> item) {
    items.push_back(item);
    item->SetSidebar(this);
    if (!areAllStartingElementsAdded) return;
    Sort();
    Arrange();
}

void DynamicSidebar::RemoveItem(Ref<DynamicSidebarItem> item) {
    std::erase(items, item);
    Destroy(Ref<Object>(item->object));
    if (areAllStartingElementsAdded) Arrange();
}

int DynamicSidebar::OrderOf(Ref<DynamicSidebarItem> item) const {
    auto found = std::find(itemTypeSortOrder.begin(), itemTypeSortOrder.end(), item->Type());
    return static_cast<int>(found - itemTypeSortOrder.begin());
}

void DynamicSidebar::Sort() {
    std::stable_sort(items.begin(), items.end(), [this](auto a, auto b) { return OrderOf(a) < OrderOf(b); });
    for (size_t i = 0; i < items.size(); i++) items[i]->object->SetSiblingIndex(static_cast<int>(i));
}

void DynamicSidebar::Arrange() {
    int count = static_cast<int>(items.size()), shown = std::min(count, startPaginationAt - 1);
    float height = static_cast<float>(shown * dynamicSidebarItemHeight + 2 * topAndBottonMargins) +
                   static_cast<float>(std::max(0, shown - 1)) * scrollSnap->Gap();
    object->SetSize({object->GetRectangle().size.x, height});
    mask->SetSize({object->GetRectangle().size.x, height - static_cast<float>(shrinkMaskBy)});
    if (!positionForElements.empty()) {
        size_t place = std::min(items.size(), positionForElements.size() - 1);
        object->SetAnchoredPosition({object->AnchoredPosition().x, static_cast<float>(positionForElements[place])});
    }
    scrollSnap->JumpTo(0);
    OnCentred(0, 0);
}

void DynamicSidebar::OnCentred(int panel, int) {
    int count = static_cast<int>(items.size());
    bool pages = count >= startPaginationAt;
    upArrow->SetActive(pages && panel > 0);
    downArrow->SetActive(pages && panel < count - 1);
}

// --- a shortcut

void DynamicSidebarItem::OnStarted() { button->onClick.Add(this, &DynamicSidebarItem::OnButtonClicked); }
void DynamicSidebarItem::RemoveItem() {
    if (!sidebar) sidebar = object->FindInParents<DynamicSidebar>();
    if (sidebar) sidebar->RemoveItem(this);
}

void TimedDynamicSidebarItem::CountTo(std::optional<DateTime> end) {
    if (!timerDateTime) {
        timerDateTime = object->Add<TimerDateTime>();
        timerDateTime->onTimerExpired.Add(this, &TimedDynamicSidebarItem::RemoveItem);
        timerDateTime->ShowOn(timerLabel);
    }
    timerDateTime->CountTo(end);
}

}  // namespace Zandrel
