#pragma once

#include "engine/Controls.h"
#include "game/collection/balances/DoubleCurrencyManager.h"

namespace Zandrel {

/// With it the player picks the currency that rounds double.
class DoubleCurrencySlider : public Component {
protected:
    using Currency = DoubleCurrencyManager::Currency;
    struct CurrencyLayout {
        Currency currency{};
        Ref<Image> currencyIcon;
        Ref<Picture> sliderBackground, handle;
        Colour labelColor;
        Ref<Sound> selectSound;
        Ref<Image> lockedIcon;
        RECORD_FIELDS(CurrencyLayout, currency, currencyIcon, sliderBackground, handle, labelColor, selectSound,
                      lockedIcon)
    };

    void OnCreated() override;
    void OnStarted() override;
    void OnActivated() override { UpdateCurrencyLocks(); }
    virtual void DoubleCurrencyActive() { doubleLabel->object->SetActive(true); }
    virtual void DoubleCurrencyInactive() { doubleLabel->object->SetActive(false); }
    void ActiveDoubleCurrencyChanged(Currency currency, bool playSound);
    void Punch(Ref<Object> what);

    Ref<Slider> slider;

private:
    void OnSliderValueChanged(float value);
    void OnCurrencyChanged(Currency currency) { ActiveDoubleCurrencyChanged(currency, true); }
    void OnSpawningChanged(bool) { UpdateCurrencyLocks(); }
    void UpdateCurrencyLocks();
    void ChangeLayout(const CurrencyLayout& layout);
    const CurrencyLayout* LayoutOf(Currency currency) const;

    Ref<Image> sliderBackground, handle;
    Ref<Label> doubleLabel;
    std::vector<CurrencyLayout> currencyLayouts;
    Ref<Sound> switchSound;
    EDITOR_FIELDS(DoubleCurrencySlider, Component, slider, sliderBackground, handle, doubleLabel, currencyLayouts,
                  switchSound)
    std::vector<Tween> activeTweens;
};

/// The one of the menu also says what doubling costs.
class DoubleCurrencySliderMenu : public DoubleCurrencySlider {
public:
    // --- called by its animation
    void AnimationSetActiveDoubleCurrency();
    void AnimationEnded();

protected:
    void OnCreated() override;
    void OnStarted() override;
    void DoubleCurrencyActive() override;
    void DoubleCurrencyInactive() override;

private:
    void ShowPremium();
    void ShowInfo(LocalizedString text, Ref<Picture> icon);
    void Swap(Ref<Object> shown, Ref<Object> hidden, float y);

    float activeYPosOffset = 0;
    Ref<Object> description, adInfoContainer;
    Ref<Label> descriptionTextLocalizer, adInfoTextLocalizer;
    Ref<Image> adIconImage;
    Ref<Picture> adIconSprite, premiumIconSprite;
    LocalizedString doubleYourCurrStringL, doubleYourCurrFreeStringL, adInfoDescStringL, withoutAdsInfoStringL,
        adInfoPremiumStringL;
    EDITOR_FIELDS(DoubleCurrencySliderMenu, DoubleCurrencySlider, activeYPosOffset, description, adInfoContainer,
                  descriptionTextLocalizer, adInfoTextLocalizer, adIconImage, adIconSprite, premiumIconSprite,
                  doubleYourCurrStringL, doubleYourCurrFreeStringL, adInfoDescStringL, withoutAdsInfoStringL,
                  adInfoPremiumStringL)
    OPERATIONS(AnimationSetActiveDoubleCurrency, AnimationEnded)
    float defaultYPos = 0;
};

}  // namespace Zandrel
