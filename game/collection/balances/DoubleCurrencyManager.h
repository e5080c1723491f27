#pragma once

#include "game/Zandrel.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

class OfferPopup;

/// Holds which currency the player has doubled in rounds, and by which rules that may change.
class DoubleCurrencyManager : public SingletonDDOL<DoubleCurrencyManager>, public IPreloadable {
public:
    enum class Currency { None, XP, Gold, SpecialXP };

    Currency ActiveDoubleCurrency() const { return activeDoubleCurrency; }
    bool IsDoubleCurrencyActive() const { return activeDoubleCurrency != Currency::None; }
    /// The same for those who run without the manager, too.
    static Currency Active() { return Instance() ? Instance()->activeDoubleCurrency : Currency::None; }
    static inline StaticEvent<Currency> OnActiveDoubleCurrencyChanged;

    /// False for special XP while its boxes don't fly; then the player is offered to bring them, if that is allowed.
    bool TryChangeDoubleCurrency(Currency newCurrency, bool allowOpenPopup);
    /// Doubling costs no advertisement.
    bool IsDoubleCurrencyWithoutAds() const { return isDoubleCurrencyWithoutAds; }

    Routine InvokeLoadable() override { return InitializeAsync(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.Managers.Currencies.DoubleCurrencyManager"; }

protected:
    void OnCreated() override;

private:
    Routine InitializeAsync();
    void SetActiveDoubleCurrency(Currency newCurrency);
    void OnRemoteConfigInitialized();
    void OnSpecialXpSpawningActiveChanged(bool isActive);
    void OnSpecialLevelInitialized();
    void OnAdsRemoved();
    void RestoreChoice();

    Ref<OfferPopup> specialXPActivatePopup;
    EDITOR_FIELDS(DoubleCurrencyManager, SingletonDDOL<DoubleCurrencyManager>, specialXPActivatePopup)

    Ref<OfferPopup> activeSpecialXPActivatePopup;
    Currency activeDoubleCurrency = Currency::None;
    bool isDoubleCurrencyWithoutAds = false;
    bool taskFinished = false;
};
ENUM_NAMES(DoubleCurrencyManager::Currency, None, XP, Gold, SpecialXP)

}  // namespace Zandrel
