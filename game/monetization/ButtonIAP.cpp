#include "game/monetization/ButtonIAP.h"

#include "game/economy/WeaponData.h"
#include "game/foundation/Timer.h"
#include "game/monetization/IAPManager.h"
#include "game/monetization/PremiumPathOffer.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ButtonIAP);

void ButtonIAP::InitializeButton(const std::string& productId) {
    if (productId.empty()) return;
    assignedProductId = productId;
    if (!std::exchange(listens, true)) {
        IAPManager::onStateChange.Add(For(this, [this](IAPManager::State) { Show(); }));
        IAPManager::onPurchased.Add(this, &ButtonIAP::OnPurchased);
    }
    Show();
}

void ButtonIAP::Show() {
    bool ready = IAPManager::Instance()->IsInitializedAndAvailable();
    background->picture = ready ? backgroundEnabled : backgroundDisabled;
    priceLabel->object->SetActive(ready);
    loadingCircle->SetActive(!ready);
    if (Ref<Animator> animator = object->Find<Animator>()) animator->SetEnabled(ready);
    if (ready) OverridePriceLabel(IAPManager::Instance()->GetStorePriceLocalized(assignedProductId));
}

void ButtonIAP::OverridePriceLabel(const std::string& text) { LanguageTextFixer::SetTextLanguageAware(priceLabel, text); }

void ButtonIAP::TryPurchaseProduct() {
    WillTryPurchaseProduct.Raise();
    IAPManager::Instance()->BuyProduct(assignedProductId);
}

void ButtonIAP::OnPurchased(const ProductData& product) {
    if (product.productIdentifier == assignedProductId) OnProductPurchaseSuccessful.Raise();
}

// --- with an offer

bool WeaponOfferButtons::IsOfferShown() const { return offer && offer->object->IsActive(); }

void WeaponOfferButtons::Show(Component* owner, Ref<WeaponData> weapon) {
    Ref<PremiumPathOfferManager> manager = PremiumPathOfferManager::Instance();
    bool locked = weapon && !weapon->IsUnlocked();
    bool runs = locked && PremiumPathOfferManager::OfferActive && manager && manager->CurrentOfferWeapon() &&
                manager->CurrentOfferWeapon()->Id() == weapon->Id();
    normal->object->SetActive(locked && !runs);
    offer->object->SetActive(runs);
    if (!locked) return;
    Ref<IAPManager> store = IAPManager::Instance();
    const std::string& id = weapon->IapProductId();
    if (!runs) return normal->InitializeButton(id);
    const ProductData* product = store->GetProductData(id);
    std::string offerId = product ? product->offerProductIdentifier : id;
    offer->InitializeButton(offerId);
    if (store->IsInitializedAndAvailable()) offer->OverridePriceLabel(store->GetOfferPriceText(id, offerId));
    if (!timeLeft) return;
    auto show = [label = timeLeft](double left) { LanguageTextFixer::SetTextLanguageAware(label, FormatTimeLeft(left)); };
    show(manager->GetTimer()->TimeLeft());
    manager->GetTimer()->onTimerUpdated.Add(For(owner, show));
}

}  // namespace Zandrel
