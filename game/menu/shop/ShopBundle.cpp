#include "game/menu/shop/ShopBundle.h"

#include "engine/Layout.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPreview.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/inventory/UpgradePanels.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ShopBundle);
COMPONENT(WeaponBundleItem);
COMPONENT(CurrencyBundleItem);
COMPONENT(ShopBundleManager);

// --- a card

void ShopBundle::Initialize(const IAPBundleManager::BundleData& data, std::optional<DateTime> end,
                            Ref<ShopBundleManager> carousel) {
    const ProductData* product = IAPManager::Instance()->GetProductData(data.product);
    if (!product) throw ProgramError("a bundle without a product");
    productData = *product;
    infoPopup = data.infoPopup;
    bundleManager = carousel;
    background->picture = data.cardSprite;
    Write(bundleName, data.bundleName);
    valueContainer->SetActive(!data.value.empty());
    Write(valueLabel, data.value + " " + valueSuffixL.Value());
    infoButton->SetActive(static_cast<bool>(infoPopup));
    // Not by name: a highlighted card stands somewhere else.
    infoButton->Find<Button>()->onClick.Add(this, &ShopBundle::InfoButtonClicked);
    element->Find<Button>()->onClick.Add(this, &ShopBundle::TryPurchaseProduct);
    IAPBundleManager::Instance()->FollowOffer(*this, productData.product, offerExpireTimerLabel,
                                              [this](bool runs) { ShowOffer(runs); });
    AddItems(data);
    if (end) {
        bundleExpireTimerLabel->object->Parent()->SetActive(true);
        bundleExpireTimer->ShowOn(bundleExpireTimerLabel);
        bundleExpireTimer->CountTo(end);
        bundleExpireTimer->onTimerExpired.Add(For(this, [this] {
            IAPBundleManager::Instance()->UpdateActiveBundles();
            OnBundleExpired.Raise();
        }));
    }
    IAPManager::onWillPurchase.Add(For(this, [this](const ProductData& bought) {
        const std::string& id = bought.productIdentifier;
        if (id == productData.productIdentifier || id == productData.offerProductIdentifier) OnBundleBought.Raise();
    }));
}

void ShopBundle::AddItems(const IAPBundleManager::BundleData& data) {
    for (Ref<Object> item : data.fixedBundleItems) Instantiate(item, items);
    AddCurrency(RewardType::LevelTicket, productData.rewardTickets);
    AddCurrency(RewardType::RespawnKey, productData.respawnKeys);
    for (Ref<WeaponCustomization> skin : productData.upgradesToUnlock)
        Instantiate(weaponBundleItemTemplate, items)->Initialize(skin);
    AddCurrency(RewardType::Gold, productData.rewardCoins);
    Layout::UpdateAll();
    object->SetSize({items->Size().x + widthMargin, object->GetRectangle().size.y});
}

void ShopBundle::AddCurrency(RewardType type, int amount) {
    if (amount > 0) Instantiate(currencyBundleItemTemplate, items)->Initialize(type, amount);
}

void ShopBundle::ShowOffer(bool runs) {
    specialOfferBadge->SetActive(runs);
    offerPurchaseButton->object->SetActive(runs);
    purchaseButton->object->SetActive(!runs);
    offerExpireTimerLabel->object->Parent()->SetActive(runs || bundleExpireTimer->TimeLeft() > 0);
    runs ? offerPurchaseButton->InitializeButton(productData.offerProductIdentifier, productData.productIdentifier)
         : purchaseButton->InitializeButton(productData.productIdentifier);
}

void ShopBundle::Focus() {
    if (bundleManager) bundleManager->FocusOnShopBundle(ProductId());
}

void ShopBundle::TryPurchaseProduct() {
    if (highlighted) EndHighlight(0);
    if (bundleManager && !bundleManager->IsBundleFocused(ProductId())) return Focus();
    Sounds()->PlayAudioClip(SoundsUI::Sound::Click);
    (offerPurchaseButton->object->IsActive() ? offerPurchaseButton : purchaseButton)->TryPurchaseProduct();
}

void ShopBundle::InfoButtonClicked() { DisplayManager::Instance()->CreatePopup(infoPopup); }

void ShopBundle::HighlightBundle() {
    constexpr float kScale = 0.9f, kDark = 0.75f, kFadeIn = 0.1f, kShown = 1, kFadeOut = 0.5f;
    highlighted = true;
    element->SetScale(kScale);
    DisplayManager::Instance()->HighlightElement(element, kDark, kFadeIn);
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            if (highlighted) EndHighlight(kFadeOut);
        },
        kShown);
}

void ShopBundle::EndHighlight(float fade) {
    highlighted = false;
    DisplayManager::Instance()->DisableHighlight(fade, For(this, [this] { element->SetScale(1); }));
}

/// Bought or gone with its screen, it leaves no veil behind.
void ShopBundle::OnDisposed() {
    if (highlighted && DisplayManager::Instance()) DisplayManager::Instance()->DisableHighlight(0);
}

// --- its tiles

void WeaponBundleItem::Initialize(Ref<WeaponCustomization> skin) {
    assignedWeaponCustomization = skin;
    WeaponPreview::Show(*skin, weaponPreview, previewAnimator);
}
void WeaponBundleItem::OpenWeaponUpgradePopup() {
    WeaponUpgradePopup::Open(assignedWeaponCustomization->GetWeaponData());
}

void CurrencyBundleItem::Initialize(RewardType type, int amount) {
    for (const CurrencyData& each : currencyData) {
        if (each.reward == type) currencyIcon->picture = each.iconSprite;
    }
    Write(amountLabel, "+" + ExtensionMethods::FormatWithSeparators(amount));
}

// --- all of them

void ShopBundleManager::OnCreated() {
    Singleton::OnCreated();
    if (!IsInstance()) return;
    using Bundle = IAPBundleManager::ActiveBundle;
    const std::vector<Bundle>& stored = IAPBundleManager::Instance()->ActiveBundles();
    std::vector<Bundle> sorted;
    for (size_t i = 0; i < stored.size(); i++) {
        auto place = sorted.end();
        if (stored[i].ExpiresAt) {
            place = sorted.empty() ? sorted.end() : sorted.end() - 1;
        } else if (stored[i].Product == "StarterBoosterBundleV2") {
            place = sorted.begin();
        } else if (stored[i].Product == "NoAdsBundle") {
            place = sorted.begin() + (i == 0 || sorted.empty() ? 0 : 1);
        }
        sorted.insert(place, stored[i]);
    }
    for (const Bundle& bundle : sorted) AddNewBundle(bundle);
    scrollSnap->onCentred.Add(this, &ShopBundleManager::OnCentred);
    IAPBundleManager::OnNewBundleAdded.Add(this, &ShopBundleManager::DynamicallyAddNewBundle);
    IAPBundleManager::OnBundlePurchased.Add(this, &ShopBundleManager::RemoveElement);
}

void ShopBundleManager::AddNewBundle(const IAPBundleManager::ActiveBundle& bundle) {
    const IAPBundleManager::BundleData* data = IAPBundleManager::Instance()->GetBundleData(bundle.Product);
    if (!data) return CLogger::LogError("No bundle data exists for: " + bundle.Product);
    Instantiate(bundlePaginationToggleTemplate, paginationToggleGroup);
    Ref<ShopBundle> card = Instantiate(bundleTemplate, scrollSnap->Content());
    card->Initialize(*data, bundle.ExpiresAt, this);
    instantiatedShopBundles.push_back(card);
    OnCentred(scrollSnap->Index(), scrollSnap->Index());
}

void ShopBundleManager::DynamicallyAddNewBundle(const IAPBundleManager::ActiveBundle& bundle) {
    if (instantiatedShopBundles.empty()) {
        object->SetActive(true);
        OnAppearing.Raise();
    }
    AddNewBundle(bundle);
}

void ShopBundleManager::RemoveElement(const std::string& productId) {
    int panel = PanelOf(productId);
    if (panel >= 0) {
        instantiatedShopBundles.erase(instantiatedShopBundles.begin() + panel);
        scrollSnap->Remove(panel);
        Destroy(paginationToggleGroup->Child(paginationToggleGroup->ChildCount() - 1));
    }
    DisableIfNoOffers();
}

void ShopBundleManager::DisableIfNoOffers() {
    if (!instantiatedShopBundles.empty()) return;
    object->SetActive(false);
    OnDisappearing.Raise();
}

int ShopBundleManager::PanelOf(const std::string& productId) const {
    auto found = std::find_if(instantiatedShopBundles.begin(), instantiatedShopBundles.end(),
                              [&](Ref<ShopBundle> each) { return each->ProductId() == productId; });
    return found == instantiatedShopBundles.end() ? -1 : static_cast<int>(found - instantiatedShopBundles.begin());
}
Ref<ShopBundle> ShopBundleManager::FindBundle(ProductsIAP product) const {
    for (Ref<ShopBundle> each : instantiatedShopBundles) {
        if (each->Product() == product) return each;
    }
    return {};
}
bool ShopBundleManager::IsBundleFocused(const std::string& productId) const {
    int panel = PanelOf(productId);
    return panel >= 0 && panel == scrollSnap->Index();
}
void ShopBundleManager::FocusOnShopBundle(const std::string& productId) {
    if (int panel = PanelOf(productId); panel >= 0) scrollSnap->GoTo(panel);
}
void ShopBundleManager::HighlightBundle(Ref<ShopBundle> bundle) {
    FocusOnShopBundle(bundle->ProductId());
    bundle->HighlightBundle();
}

void ShopBundleManager::OnCentred(int panel, int before) {
    if (panel != before) Sounds()->PlayAudioClip(scrollSound);
    for (int i = 0; i < paginationToggleGroup->ChildCount(); i++) {
        if (Ref<Toggle> dot = paginationToggleGroup->Child(i)->Find<Toggle>()) dot->SetOnSilently(i == panel);
    }
}

}  // namespace Zandrel
