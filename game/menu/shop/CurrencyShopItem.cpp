#include "game/menu/shop/CurrencyShopItem.h"

#include "game/foundation/ExtensionMethods.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(CurrencyShopItem);
COMPONENT(CurrencyShopItemManager);

void CurrencyShopItem::OnCreated() {
    if (productId.empty()) return;
    purchaseButton->InitializeButton(productId);
    if (const ProductData* product = IAPManager::Instance()->GetProductData(productId)) {
        int amount = currency == IAPCurrency::Gold ? product->rewardCoins : product->rewardTickets;
        Write(amountLabel, "+" + ExtensionMethods::FormatWithSeparators(amount));
    }
    UpdateLayout();
    IAPManager::onPurchased.Add(this, &CurrencyShopItem::OnPurchased);
}

void CurrencyShopItem::UpdateLayout() {
    const ProductData* product = IAPManager::Instance()->GetProductData(productId);
    firstPurchaseLayoutActive =
        currency == IAPCurrency::Gold && product && !DataManager::LoadBool(DataManagerKeys::FIRST_PURCHASE_GOLD);
    firstPurchaseBadge->SetActive(firstPurchaseLayoutActive || (showValue && !value.empty()));
    std::string text = firstPurchaseLayoutActive
                           ? firstTimePrefixL.Value() + " <color=green>+" +
                                 ExtensionMethods::FormatWithSeparators(product->firstPurchaseBonusCoins) +
                                 "</color> " + bonusL.Value()
                           : "<color=green>" + value + "</color> " + valueL.Value();
    Write(firstPurchaseLabel, text);
}

void CurrencyShopItem::OnPurchased(const ProductData& product) {
    if (firstPurchaseLayoutActive && product.rewardCoins > 0) UpdateLayout();
}

int CurrencyShopItemManager::GetIndex(Ref<CurrencyShopItem> item) const {
    auto found = std::find(shopItems.begin(), shopItems.end(), item);
    return found == shopItems.end() ? -1 : static_cast<int>(found - shopItems.begin());
}

}  // namespace Zandrel
