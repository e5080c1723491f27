#pragma once

#include "game/menu/shop/ShopBundle.h"

namespace Zandrel {

/// One bundle alone.
class ShopBundlePopup : public UIPopup {
public:
    /// With `openShop` the shop opens behind it, at the same bundle.
    void Initialize(ProductsIAP product, std::optional<DateTime> end, bool openShop);

private:
    Ref<ShopBundle> shopBundle;
    Ref<Sound> offerSound;
    EDITOR_FIELDS(ShopBundlePopup, UIPopup, shopBundle, offerSound)
};

}  // namespace Zandrel
