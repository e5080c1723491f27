#pragma once

#include "game/menu/shop/ButtonIAP.h"
#include "game/menu/shop/IAPManager.h"

namespace Zandrel {

/// A pack of gold or tickets. The first purchase brings more.
class CurrencyShopItem : public Component {
protected:
    void OnCreated() override;

private:
    enum class IAPCurrency { Gold, LevelTickets };
    friend engine::EnumTable<IAPCurrency> NamesOf(IAPCurrency);
    void UpdateLayout();
    void OnPurchased(const ProductData& product);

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
    bool firstPurchaseLayoutActive = false;
};
ENUM_NAMES(CurrencyShopItem::IAPCurrency, Gold, LevelTickets)

class CurrencyShopItemManager : public Component {
public:
    int GetIndex(Ref<CurrencyShopItem> item) const;

private:
    std::vector<Ref<CurrencyShopItem>> shopItems;
    EDITOR_FIELDS(CurrencyShopItemManager, Component, shopItems)
};

}  // namespace Zandrel
