#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/menu/shop/ButtonIAP.h"
#include "game/menu/shop/IAPManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// A pack of gold or tickets. The first purchase brings more.
class CurrencyShopItem : public Component {
protected:
    void OnCreated() override;

private:
    enum class IAPCurrency { Gold, LevelTickets };
    friend engine::EnumTable<IAPCurrency> NamesOf(IAPCurrency);
    void UpdateLayout();

    std::string productId;
    IAPCurrency currency{};
    std::string value;
    Ref<ButtonIAP> purchaseButton;
    Ref<Label> amountLabel;
    Ref<Object> firstPurchaseBadge;
    Ref<Label> firstPurchaseLabel;
    bool showValue = true;
    LocalizedString firstTimePrefixL, bonusL, valueL;
    EDITOR_FIELDS(CurrencyShopItem, Component, productId, currency, value, purchaseButton, amountLabel,
                  firstPurchaseBadge, firstPurchaseLabel, showValue, firstTimePrefixL, bonusL, valueL)
};
COMPONENT(CurrencyShopItem);
ENUM_NAMES(CurrencyShopItem::IAPCurrency, Gold, LevelTickets)

class CurrencyShopItemManager : public Component {
public:
    int GetIndex(Ref<CurrencyShopItem> item) const;

private:
    std::vector<Ref<CurrencyShopItem>> shopItems;
    EDITOR_FIELDS(CurrencyShopItemManager, Component, shopItems)
};
COMPONENT(CurrencyShopItemManager);

void CurrencyShopItem::OnCreated() {
    if (productId.empty()) return;
    purchaseButton->InitializeButton(productId);
    if (const ProductData* product = IAPManager::Instance()->GetProductData(productId)) {
        int amount = currency == IAPCurrency::Gold ? product->rewardCoins : product->rewardTickets;
        Write(amountLabel, "+" + ExtensionMethods::FormatWithSeparators(amount));
    }
    KeepUpToDate(this, &CurrencyShopItem::UpdateLayout);
}

void CurrencyShopItem::UpdateLayout() {
    const ProductData* product = IAPManager::Instance()->GetProductData(productId);
    bool isFirst =
        currency == IAPCurrency::Gold && product && !DataManager::LoadBool(DataManagerKeys::FIRST_PURCHASE_GOLD);
    firstPurchaseBadge->SetActive(isFirst || (showValue && !value.empty()));
    std::string text = isFirst ? firstTimePrefixL.Value() + " <color=green>+" +
                                     ExtensionMethods::FormatWithSeparators(product->firstPurchaseBonusCoins) +
                                     "</color> " + bonusL.Value()
                               : "<color=green>" + value + "</color> " + valueL.Value();
    Write(firstPurchaseLabel, text);
}

int CurrencyShopItemManager::GetIndex(Ref<CurrencyShopItem> item) const {
    auto found = std::find(shopItems.begin(), shopItems.end(), item);
    return found == shopItems.end() ? -1 : static_cast<int>(found - shopItems.begin());
}

}  // namespace Zandrel
