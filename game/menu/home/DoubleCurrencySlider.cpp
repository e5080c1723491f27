#include "engine/Animator.h"
#include "engine/Controls.h"
#include "game/collection/NoAdsPass.h"
#include "game/collection/balances/DoubleCurrencyManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/sound/AudioManager.h"
#include "morvique/LanguageTextFixer.h"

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
    virtual void DoubleCurrencyActive() { doubleLabel->object->SetActive(true); }
    virtual void DoubleCurrencyInactive() { doubleLabel->object->SetActive(false); }
    void ActiveDoubleCurrencyChanged(Currency currency, bool playSound);
    void Punch(Ref<Object> what);

    Ref<Slider> slider;

private:
    void OnSliderValueChanged(float value);
    void OnCurrencyChanged(Currency currency) { ActiveDoubleCurrencyChanged(currency, true); }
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
COMPONENT(DoubleCurrencySlider);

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
    void ShowPrice();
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
COMPONENT(DoubleCurrencySliderMenu);

void DoubleCurrencySlider::OnCreated() {
    slider->onChanged.Add(this, &DoubleCurrencySlider::OnSliderValueChanged);
    DoubleCurrencyManager::OnActiveDoubleCurrencyChanged.Add(this, &DoubleCurrencySlider::OnCurrencyChanged);
    KeepUpToDate(this, &DoubleCurrencySlider::UpdateCurrencyLocks);
}
void DoubleCurrencySlider::OnStarted() { ActiveDoubleCurrencyChanged(DoubleCurrencyManager::Active(), false); }

const DoubleCurrencySlider::CurrencyLayout* DoubleCurrencySlider::LayoutOf(Currency currency) const {
    auto found = std::find_if(currencyLayouts.begin(), currencyLayouts.end(),
                              [currency](const CurrencyLayout& each) { return each.currency == currency; });
    return found == currencyLayouts.end() ? nullptr : &*found;
}

/// The lock is only drawn: who chooses star experience then is offered to bring its boxes.
void DoubleCurrencySlider::UpdateCurrencyLocks() {
    constexpr Colour kLocked{0.65f, 0.65f, 0.65f, 0.5f};
    const CurrencyLayout* layout = LayoutOf(Currency::SpecialXP);
    if (!layout) return;
    bool active = SpecialLevelManager::IsSpecialXpSpawningActive(false);
    layout->lockedIcon->object->SetActive(!active);
    layout->currencyIcon->colour = active ? Colour{} : kLocked;
}

void DoubleCurrencySlider::OnSliderValueChanged(float) {
    Ref<DoubleCurrencyManager> manager = DoubleCurrencyManager::Instance();
    if (manager->TryChangeDoubleCurrency(static_cast<Currency>(static_cast<int>(slider->Value())), true)) return;
    slider->SetValueSilently(static_cast<float>(manager->ActiveDoubleCurrency()));
}

void DoubleCurrencySlider::ActiveDoubleCurrencyChanged(Currency currency, bool playSound) {
    constexpr float kSwitchVolume = 0.5f;
    slider->SetValueSilently(static_cast<float>(DoubleCurrencyManager::Active()));
    const CurrencyLayout* layout = LayoutOf(currency);
    if (!layout) return;
    if (playSound) {
        Sounds()->PlayAudioClip(switchSound, kSwitchVolume);
        Sounds()->PlayAudioClip(layout->selectSound);
    }
    ChangeLayout(*layout);
}

void DoubleCurrencySlider::ChangeLayout(const CurrencyLayout& layout) {
    sliderBackground->picture = layout.sliderBackground;
    handle->picture = layout.handle;
    doubleLabel->SetColour(layout.labelColor);
    for (Tween& tween : activeTweens) tween.Complete();
    activeTweens.clear();
    Punch(handle->object);
    Punch(layout.currencyIcon->object);
    DoubleCurrencyManager::Active() != Currency::None ? DoubleCurrencyActive() : DoubleCurrencyInactive();
}

void DoubleCurrencySlider::Punch(Ref<Object> what) {
    constexpr float kStrength = 0.2f, kSeconds = 0.3f;
    activeTweens.push_back(PunchScale(what, {kStrength, kStrength}, kSeconds));
}

// --- in the menu

void DoubleCurrencySliderMenu::OnCreated() {
    DoubleCurrencySlider::OnCreated();
    slider->SetEnabled(false);
}

void DoubleCurrencySliderMenu::OnStarted() {
    defaultYPos = object->AnchoredPosition().y;
    bool free = DoubleCurrencyManager::Instance()->IsDoubleCurrencyWithoutAds(),
         active = DoubleCurrencyManager::Instance()->IsDoubleCurrencyActive();
    KeepUpToDate(this, &DoubleCurrencySliderMenu::ShowPrice);
    Write(descriptionTextLocalizer, free ? doubleYourCurrFreeStringL : doubleYourCurrStringL);
    slider->SetValueSilently(static_cast<float>(DoubleCurrencyManager::Active()));
    active ? DoubleCurrencySlider::DoubleCurrencyActive() : DoubleCurrencySlider::DoubleCurrencyInactive();
    description->SetActive(!active);
    adInfoContainer->SetActive(active);
    object->SetAnchoredPosition({object->AnchoredPosition().x, defaultYPos + (active ? activeYPosOffset : 0)});
}

void DoubleCurrencySliderMenu::ShowPrice() {
    bool hasPass = NoAdsPass::RemovedAdsActive, free = DoubleCurrencyManager::Instance()->IsDoubleCurrencyWithoutAds();
    Write(adInfoTextLocalizer, hasPass ? adInfoPremiumStringL : free ? withoutAdsInfoStringL : adInfoDescStringL);
    adIconImage->picture = hasPass || free ? premiumIconSprite : adIconSprite;
}

void DoubleCurrencySliderMenu::AnimationSetActiveDoubleCurrency() {
    ActiveDoubleCurrencyChanged(DoubleCurrencyManager::Active(), false);
}
void DoubleCurrencySliderMenu::AnimationEnded() {
    slider->SetEnabled(true);
    object->Find<Animator>()->SetEnabled(false);
}

void DoubleCurrencySliderMenu::DoubleCurrencyActive() {
    DoubleCurrencySlider::DoubleCurrencyActive();
    Swap(adInfoContainer, description, defaultYPos + activeYPosOffset);
}
void DoubleCurrencySliderMenu::DoubleCurrencyInactive() {
    DoubleCurrencySlider::DoubleCurrencyInactive();
    Swap(description, adInfoContainer, defaultYPos);
}

void DoubleCurrencySliderMenu::Swap(Ref<Object> shown, Ref<Object> hidden, float y) {
    constexpr float kSeconds = 0.1f;
    hidden->SetActive(false);
    if (!shown->IsActive()) {
        shown->SetActive(true);
        Punch(shown);
    }
    MoveAnchoredTo(object, {object->AnchoredPosition().x, y}, kSeconds);
}

}  // namespace Zandrel
