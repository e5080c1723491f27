#include "game/menu/shop/ButtonIAP.h"

#include "game/collection/WeaponData.h"
#include "game/foundation/Timer.h"
#include "game/menu/shop/IAPManager.h"
#include "game/menu/shop/PremiumPathOffer.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ButtonIAP);

void ButtonIAP::InitializeButton(const std::string& productId, const std::string& usual) {
    if (productId.empty()) return;
    assignedProductId = productId;
    usualProductId = usual;
    if (!std::exchange(listens, true)) {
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
    if (Ref<Animator> animator = object->Find<Animator>()) animator->SetEnabled(ready);
    if (!ready) return;
    std::string price = store->GetStorePriceLocalized(assignedProductId),
                usual = store->GetStorePriceLocalized(usualProductId);
    if (!usual.empty()) price = "<size=75%><s>" + usual + "</s></size>\n" + price;
    LanguageTextFixer::SetTextLanguageAware(priceLabel, price);
}

void ButtonIAP::TryPurchaseProduct() {
    WillTryPurchaseProduct.Raise();
    IAPManager::Instance()->BuyProduct(assignedProductId);
}

void ButtonIAP::OnPurchased(const ProductData& product) {
    if (product.productIdentifier == assignedProductId) OnProductPurchaseSuccessful.Raise();
}

// --- with an offer

bool WeaponOfferButtons::HasOffer(Ref<WeaponData> weapon) {
    return PremiumPathOfferManager::OfferActive && PremiumPathOfferManager::Instance()->CurrentOfferWeapon() == weapon;
}

void WeaponOfferButtons::Hide() {
    normal->object->SetActive(false);
    offer->object->SetActive(false);
    if (timeLeft) timeLeft->object->Parent()->SetActive(false);
}

void WeaponOfferButtons::Show(Ref<WeaponData> weapon) {
    Hide();
    if (!weapon || weapon->IsUnlocked()) return;
    bool runs = HasOffer(weapon);
    (runs ? offer : normal)->object->SetActive(true);
    const std::string& id = weapon->IapProductId();
    if (!runs) return normal->InitializeButton(id);
    const ProductData* product = IAPManager::Instance()->GetProductData(id);
    offer->InitializeButton(product ? product->offerProductIdentifier : "", id);
    if (!timeLeft) return;
    timeLeft->object->Parent()->SetActive(true);
    PremiumPathOfferManager::Instance()->GetTimer()->ShowOn(timeLeft);
}

}  // namespace Zandrel
