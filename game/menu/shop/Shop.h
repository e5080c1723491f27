#pragma once

#include "engine/Scrolling.h"
#include "game/collection/ProductsIAP.h"
#include "game/menu/Tab.h"

namespace Zandrel {

/// What the shop tab shows: sections one below the other. Other screens send the player to one of them, now or as soon
/// as the tab has opened.
class Shop : public Singleton<Shop> {
public:
    enum class Section { Offers, PremiumPath, AdWeaponPath, FreePath, LevelTickets, Gold, None };

    void OpenSectionOrOpenSectionOnceOpened(Section section, std::optional<ProductsIAP> product);
    static void OpenAtSectionOnceOpened(Section section) { openAtSection = section; }
    static void HighlightBundleOnceOpened(std::optional<ProductsIAP> product) { highlightOnOpen = product; }
    void ScrollToSection(Section section);
    void HighlightBundle(ProductsIAP product);

protected:
    void OnCreated() override;

private:
    struct SectionData {
        Section section{};
        Ref<Object> rectTransform;
        RECORD_FIELDS(SectionData, section, rectTransform)
    };
    void OnOpeningTab(Tab tab);
    void OnTabOpened(Tab tab);

    Ref<Object> scrollViewContent;
    std::vector<SectionData> sectionData;
    EDITOR_FIELDS(Shop, Singleton<Shop>, scrollViewContent, sectionData)

    static inline PerRun<Section> openAtSection = Section::None;
    static inline PerRun<std::optional<ProductsIAP>> highlightOnOpen;
};
ENUM_NAMES(Shop::Section, Offers, PremiumPath, AdWeaponPath, FreePath, LevelTickets, Gold, None)

/// Leads to the shop, with a mark while the first free treat waits there.
class ShopButton : public Component {
public:
    void OpenShop();

protected:
    void OnStarted() override;

private:
    void LookForFreeTreat();
    Ref<Object> freeBadge;
    EDITOR_FIELDS(ShopButton, Component, freeBadge)
    OPERATIONS(OpenShop)
};

}  // namespace Zandrel
