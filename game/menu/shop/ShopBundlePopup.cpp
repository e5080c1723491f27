#include "game/menu/shop/ShopBundlePopup.h"

#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuScreenTabManager.h"

namespace Zandrel {

COMPONENT(ShopBundlePopup);

void ShopBundlePopup::Initialize(ProductsIAP product, std::optional<DateTime> end, bool openShop) {
    shopBundle->OnBundleBought.Add(For(this, [this] { Close(); }));
    shopBundle->OnBundleExpired.Add(For(this, [this] { Close(); }));
    const IAPBundleManager::BundleData* data = IAPBundleManager::Instance()->GetBundleData(product);
    if (!data) throw ProgramError("no such bundle");
    shopBundle->Initialize(*data, end, {});
    if (IAPBundleManager::Instance()->OfferEnd(product)) Sounds()->PlayAudioClip(offerSound);
    if (!openShop || !MenuScreenTabManager::Instance()) return;
    MenuScreenTabManager::Instance()->OpenShop(Shop::Section::Offers, {}, false);
    if (ShopBundleManager::Instance()) ShopBundleManager::Instance()->FocusOnShopBundle(shopBundle->ProductId());
}

}  // namespace Zandrel
