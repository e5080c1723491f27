#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"

namespace Zandrel {

struct ProductData;

/// Buys one product of the store. Shows its price, or that the store isn't ready yet.
class ButtonIAP : public Component {
public:
    Event<> WillTryPurchaseProduct, OnProductPurchaseSuccessful;
    /// An offer also names the usual product, whose price stands crossed out above its own.
    void InitializeButton(const std::string& productId, const std::string& usualProductId = "");
    void TryPurchaseProduct();
    void EnableButton() { object->Find<Button>()->SetEnabled(true); }
    void DisableButton() { object->Find<Button>()->SetEnabled(false); }

private:
    void Show();
    void OnPurchased(const ProductData& product);

    Ref<Image> background;
    Ref<Label> priceLabel;
    Ref<Object> loadingCircle;
    Ref<Picture> backgroundEnabled, backgroundDisabled;
    EDITOR_FIELDS(ButtonIAP, Component, background, priceLabel, loadingCircle, backgroundEnabled, backgroundDisabled)
    OPERATIONS(TryPurchaseProduct, EnableButton, DisableButton)
    std::string assignedProductId, usualProductId;
    bool listens = false, enableAnimator = false;
};

}  // namespace Zandrel
