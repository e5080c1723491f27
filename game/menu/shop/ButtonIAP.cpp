#include "game/menu/shop/ButtonIAP.h"

#include "game/menu/shop/IAPManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ButtonIAP);

void ButtonIAP::InitializeButton(const std::string& productId, const std::string& usual) {
    if (productId.empty()) return;
    assignedProductId = productId;
    usualProductId = usual;
    if (!std::exchange(listens, true)) {
        Ref<Animator> animator = object->Find<Animator>();
        enableAnimator = animator && animator->IsEnabled();
        IAPManager::onStateChange.Add(For(this, [this](IAPManager::State) { Show(); }));
        IAPManager::onPurchased.Add(this, &ButtonIAP::OnPurchased);
    }
    Show();
}

void ButtonIAP::Show() {
    Ref<IAPManager> store = IAPManager::Instance();
    bool ready = store->IsInitializedAndAvailable();
    background->picture = ready ? backgroundEnabled : backgroundDisabled;
    priceLabel->object->SetActive(ready);
    loadingCircle->SetActive(!ready);
    if (enableAnimator) object->Find<Animator>()->SetEnabled(ready);
    if (!ready) return;
    std::string price = store->GetStorePriceLocalized(assignedProductId),
                usual = store->GetStorePriceLocalized(usualProductId);
    if (!usual.empty()) price = "<size=60%><s>" + usual + "</s></size>\n<color=red>" + price + "</color>";
    Write(priceLabel, price);
}

void ButtonIAP::TryPurchaseProduct() {
    WillTryPurchaseProduct.Raise();
    IAPManager::Instance()->BuyProduct(assignedProductId);
}

void ButtonIAP::OnPurchased(const ProductData& product) {
    if (product.productIdentifier == assignedProductId) OnProductPurchaseSuccessful.Raise();
}

}  // namespace Zandrel
