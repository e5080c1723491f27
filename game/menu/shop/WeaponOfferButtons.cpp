#include "game/menu/shop/WeaponOfferButtons.h"

#include "game/collection/WeaponData.h"
#include "game/menu/shop/IAPManager.h"
#include "game/menu/shop/PremiumPathOffer.h"

namespace Zandrel {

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
