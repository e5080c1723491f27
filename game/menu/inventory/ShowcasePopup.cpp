#include "game/menu/inventory/ShowcasePopup.h"

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPreview.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"
#include "game/menu/inventory/CustomizationAdBuyButton.h"
#include "game/menu/rewards/Rewards.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ShowcasePopup);
COMPONENT(WeaponUnlockedPopup);
COMPONENT(BoxUnlockedPopup);
COMPONENT(BackgroundUnlockedPopup);

PopupQueueItem ShowcasePopup::InTurn(Ref<Customization> look, bool offerNextSkin) {
    if (Ref<BoxCustomization> box = look.As<BoxCustomization>())
        return {PopupsUI::GetPopupUI(PopupsUI::Type::BoxUnlocked),
                [box](Ref<UIPopup> popup) { popup.As<BoxUnlockedPopup>()->Initialize(box); }};
    if (Ref<BackgroundCustomization> scenery = look.As<BackgroundCustomization>())
        return {PopupsUI::GetPopupUI(PopupsUI::Type::BackgroundUnlocked),
                [scenery](Ref<UIPopup> popup) { popup.As<BackgroundUnlockedPopup>()->Initialize(scenery); }};
    return {PopupsUI::GetPopupUI(PopupsUI::Type::Unlocked),
            [skin = look.As<WeaponCustomization>(), offerNextSkin](Ref<UIPopup> popup) {
                popup.As<WeaponUnlockedPopup>()->Initialize(skin, offerNextSkin,
                                                            WeaponUnlockedPopup::Type::WeaponUnlocked);
            }};
}

void ShowcasePopup::ShowItem(const Unlockable& item, const LocalizedString& name, Ref<TierData> tier,
                             Ref<Label> label) {
    Write(label, name);
    WeaponPreview::Show(item, previewImage, previewAnimator);
    if (!tier) return;
    Colour colour = tier->Color();
    label->SetColour(colour);
    for (Ref<Image> half : curtains) half->picture = tier->Curtain();
    Assistant::SetParticleColor(energySpread, Colour{}, colour);
    Assistant::SetParticleColor(rings, colour);
    Assistant::SetParticleColor(highlight, tier->HighlightColor());
    Assistant::SetGlowColor(glow, colour);
}

void ShowcasePopup::StartSparkling() { sparklingLoopHandle = Sounds()->LoopAudioClip(sparklingSound); }
void ShowcasePopup::StopSparkling() {
    if (Sounds()) sparklingLoopHandle = Sounds()->RemoveAndInvalidate(sparklingLoopHandle);
}

void ShowcasePopup::TryClose() {
    if (animationCompleted) Close();
}
void ShowcasePopup::Close() {
    UIPopup::Close();
    StopSparkling();
}

// --- weapons

Ref<WeaponUnlockedPopup> WeaponUnlockedPopup::Initialize(Ref<WeaponCustomization> skin, bool offerNextSkin, Type type) {
    assignedWeaponCustomization = skin;
    showAdWeaponOfferPopupForNextSkin = offerNextSkin;
    Ref<WeaponData> weapon = skin->GetWeaponData();
    ShowItem(*skin, weapon->UnlockableName(), weapon->Tier(), weaponLabel);
    previewAnimatorRT->SetAnchoredPosition(previewAnimatorRT->AnchoredPosition() +
                                           WeaponPreview::OffsetOf(weaponCustomizationOffsets, skin));
    bool isWeapon = type == Type::WeaponUnlocked, canBeEquipped = isWeapon && !weapon->IsPowerup();
    if (isWeapon) selectButton->Initialize(skin);
    selectButton->object->SetActive(canBeEquipped);
    LocalizedString title = type == Type::AbilityUnlocked     ? abilityPurchasedStringL
                            : type == Type::EvolutionUnlocked ? evolutionPurchasedStringL
                            : skin->IsDefaultItem()           ? weaponPurchasedStringL
                                                              : skinPurchasedStringL;
    Write(titleText, title);
    Write(buttonText, canBeEquipped ? equipStringL : continueStringL);
    return this;
}

void WeaponUnlockedPopup::PlaySound(EventSoundType type) {
    EventSound<EventSoundType>::Play(eventSounds, type);
    if (type == EventSoundType::Weapon) StartSparkling();
}

void WeaponUnlockedPopup::Close() {
    ShowcasePopup::Close();
    if (!std::exchange(showAdWeaponOfferPopupForNextSkin, false)) return;
    Ref<WeaponCustomization> next = assignedWeaponCustomization->GetWeaponCustomizable()
                                        ->GetCustomizationAfter(assignedWeaponCustomization)
                                        .As<WeaponCustomization>();
    if (!next || next->IsUnlocked() || !next->IsForAds()) return;
    if (Ref<AdWeaponOfferPopup> offer = DisplayManager::Instance()->CreatePopup(adWeaponOfferPopupTemplate)) {
        offer->Initialize(next, CustomizationAdBuyButton::Source::OfferPopupWeaponUnlocked);
    }
}

// --- boxes and sceneries

Ref<BoxUnlockedPopup> BoxUnlockedPopup::Initialize(Ref<BoxCustomization> skin) {
    ShowItem(*skin, skin->UnlockedNameL(), skin->GetBoxData()->Tier(), boxLabel);
    Write(titleText, boxPurchasedStringL);
    Write(buttonText, equipStringL);
    selectButton->Initialize(skin);
    return this;
}

Ref<BoxUnlockedPopup> BoxUnlockedPopup::Initialize(const std::vector<Ref<BoxCustomization>>& skins,
                                                   Ref<Picture> preview) {
    Initialize(skins.front());
    selectButton->SetCustomizationsToSelect({skins.begin(), skins.end()});
    Write(titleText, boxBundlePurchasedStringL);
    previewAnimator->object->SetActive(false);
    previewImage->object->SetActive(true);
    previewImage->picture = preview;
    return this;
}

void BoxUnlockedPopup::PlaySound(EventSoundType type) {
    EventSound<EventSoundType>::Play(eventSounds, type);
    if (type == EventSoundType::Box) StartSparkling();
}

Ref<BackgroundUnlockedPopup> BackgroundUnlockedPopup::Initialize(Ref<BackgroundCustomization> variant) {
    ShowItem(*variant, variant->UnlockedNameL(), variant->GetBackgroundData()->Tier(), backgroundLabel);
    Write(titleText, backgroundPurchasedStringL);
    Write(buttonText, equipStringL);
    selectButton->Initialize(variant);
    WeaponPreview::ShowScenery(*variant, previewImage, backgroundGrid);
    return this;
}

void BackgroundUnlockedPopup::PlaySound(EventSoundType type) {
    EventSound<EventSoundType>::Play(eventSounds, type);
    if (type == EventSoundType::Background) StartSparkling();
}

}  // namespace Zandrel
