#include "game/menu/shop/Shop.h"

#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/shop/FreePath.h"
#include "game/menu/shop/ShopBundle.h"

namespace Zandrel {

COMPONENT(Shop);
COMPONENT(ShopButton);

void Shop::OnCreated() {
    Singleton::OnCreated();
    if (!IsInstance()) return;
    MenuScreenTabManager::onOpeningTab.Add(this, &Shop::OnOpeningTab);
    MenuScreenTabManager::onTabOpened.Add(this, &Shop::OnTabOpened);
}

void Shop::OpenSectionOrOpenSectionOnceOpened(Section section, std::optional<ProductsIAP> product) {
    if (MenuScreenTabManager::Instance()->ActiveTab() == Tab::Shop) {
        ScrollToSection(section);
        if (product) HighlightBundle(*product);
        return;
    }
    openAtSection = section;
    highlightOnOpen = product;
}

void Shop::OnOpeningTab(Tab tab) {
    if (tab == Tab::Shop) View()->SetPlace(0);
}

void Shop::OnTabOpened(Tab tab) {
    if (tab != Tab::Shop) return;
    if (openAtSection != Section::None) ScrollToSection(openAtSection);
    openAtSection = Section::None;
    if (highlightOnOpen->has_value()) HighlightBundle(**highlightOnOpen);
    highlightOnOpen = std::nullopt;
}

/// Where the list stands when the section's upper edge is at that of the view, as far as there is something to scroll.
float Shop::OffsetAtTop(const SectionData& data) const {
    Ref<ScrollView> view = View();
    const Object &frame = *view->object, &part = *data.rectTransform;
    Vec2 place = frame.ToWorld().Inverse() * part.Position();
    float offset = part.IsActive() ? view->Offset() + (frame.Size().y - part.Size().y) / 2 - place.y : 0;
    return std::clamp(offset, 0.0f, view->OffsetOf(*sectionData.back().rectTransform));
}

void Shop::ScrollToSection(Section section) {
    auto data =
        std::find_if(sectionData.begin(), sectionData.end(), [&](auto& each) { return each.section == section; });
    if (data == sectionData.end()) return;
    Ref<ScrollView> view = View();
    ChangeValue(this, view->Offset(), OffsetAtTop(*data), scrollToSectionSpeed, [view](float offset) {
        view->SetOffset(offset);
    }).With(Ease::OutQuad);
}

/// The button of the section in view is golden.
void Shop::OnFrame() {
    constexpr float kNearly = 60;
    if (MenuScreenTabManager::Instance()->ActiveTab() != Tab::Shop) return;
    const SectionData* inView = &sectionData.front();
    for (const SectionData& data : sectionData) {
        if (data.rectTransform->IsActive() && OffsetAtTop(data) <= View()->Offset() + kNearly) inView = &data;
    }
    for (const SectionData& data : sectionData) data.golden->SetActive(&data == inView);
}

void Shop::HighlightBundle(ProductsIAP product) {
    Ref<ShopBundleManager> bundles = ShopBundleManager::Instance();
    if (Ref<ShopBundle> bundle = bundles ? bundles->FindBundle(product) : Ref<ShopBundle>())
        bundles->HighlightBundle(bundle);
}

void ShopButton::OnCreated() {
    if (FreePathManager::Instance() && FreePathManager::Instance()->IsInitialized()) OnFreePathInitialized();
    FreePathManager::OnFreePathInitialized.Add(this, &ShopButton::OnFreePathInitialized);
    FreePathManager::OnFreeRewardClaimed.Add(this, &ShopButton::OnFreeRewardClaimed);
}
void ShopButton::OnFreePathInitialized() { UpdateLayout(FreePathManager::Instance()->HasFirstFreeReward()); }
void ShopButton::OnFreeRewardClaimed(int index) {
    if (index == 0) UpdateLayout(false);
}

void ShopButton::OpenShop() { MenuScreenTabManager::Instance()->OpenShop(true); }
void ShopButton::UpdateLayout(bool free) { freeBadge->SetActive(free); }

}  // namespace Zandrel
