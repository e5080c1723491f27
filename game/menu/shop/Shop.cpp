#include "game/menu/shop/Shop.h"

#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/widgets/SectionList.h"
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
    if (tab == Tab::Shop) scrollViewContent->FindInParents<ScrollView>()->SetPlace(0);
}

void Shop::OnTabOpened(Tab tab) {
    if (tab != Tab::Shop) return;
    if (openAtSection != Section::None) ScrollToSection(openAtSection);
    openAtSection = Section::None;
    if (highlightOnOpen->has_value()) HighlightBundle(**highlightOnOpen);
    highlightOnOpen = std::nullopt;
}

void Shop::ScrollToSection(Section section) {
    auto data =
        std::find_if(sectionData.begin(), sectionData.end(), [&](auto& each) { return each.section == section; });
    if (data != sectionData.end()) object->Find<SectionList>()->ScrollTo(*data->rectTransform);
}

void Shop::HighlightBundle(ProductsIAP product) {
    Ref<ShopBundleManager> bundles = ShopBundleManager::Instance();
    if (Ref<ShopBundle> bundle = bundles ? bundles->FindBundle(product) : Ref<ShopBundle>())
        bundles->HighlightBundle(bundle);
}

void ShopButton::OnStarted() { KeepUpToDate(this, &ShopButton::LookForFreeTreat); }
void ShopButton::LookForFreeTreat() { freeBadge->SetActive(FreePathManager::Instance()->HasFirstFreeReward()); }

void ShopButton::OpenShop() { MenuScreenTabManager::Instance()->OpenShop(true); }

}  // namespace Zandrel
