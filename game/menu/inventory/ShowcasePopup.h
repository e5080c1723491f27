#pragma once

#include "engine/Controls.h"
#include "engine/Particles.h"
#include "game/collection/WeaponPreview.h"
#include "game/foundation/sound/EventSound.h"
#include "game/menu/MenuPopupQueue.h"

namespace Zandrel {

class AdWeaponOfferPopup;
class BackgroundCustomization;
class BoxCustomization;
class Customization;
class CustomizationSelectButton;
class TierData;
class WeaponCustomization;

/// A curtain opens, and something new is there. A tap closes it, but not before everything has been shown.
class ShowcasePopup : public UIPopup {
public:
    /// The one that suits the look of a weapon, a box or the scenery.
    static PopupQueueItem InTurn(Ref<Customization> look, bool offerNextSkin = false);
    /// The same where the player is; empty if it waits at home.
    static Ref<UIPopup> Open(Ref<Customization> look, bool offerNextSkin = true) {
        return MenuPopupQueue::ShowHere(InTurn(look, offerNextSkin));
    }
    bool ShowAdditionalOverlays() const override { return false; }
    void Close() override;

    // --- called by its animation
    void AnimationCompleted() { animationCompleted = true; }
    void TryClose();

protected:
    void OnDisposed() override { StopSparkling(); }
    /// Its name, pictures and colours.
    void ShowItem(const Unlockable& item, const LocalizedString& name, Ref<TierData> tier, Ref<Label> label);
    void StartSparkling();

    Ref<Image> previewImage;
    Ref<Animator> previewAnimator;
    Ref<Object> previewAnimatorRT;
    std::vector<Ref<Image>> curtains;
    Ref<CustomizationSelectButton> selectButton;
    Ref<Label> titleText, buttonText;
    LocalizedString equipStringL{"button.equip"};

private:
    void StopSparkling();

    Ref<Particles> energySpread;
    Ref<Object> glow;
    Ref<Particles> rings, highlight;
    Ref<Sound> sparklingSound;
    EDITOR_FIELDS(ShowcasePopup, UIPopup, previewImage, previewAnimator, previewAnimatorRT, curtains, selectButton,
                  titleText, buttonText, equipStringL, energySpread, glow, rings, highlight, sparklingSound)
    AudioPlaybackHandle sparklingLoopHandle;
    bool animationCompleted = false;
};

/// A weapon or one of its looks, its ability, or its evolution.
class WeaponUnlockedPopup : public ShowcasePopup {
public:
    enum class Type { WeaponUnlocked, AbilityUnlocked, EvolutionUnlocked };
    enum class EventSoundType { Title, WeaponName, Weapon };
    /// Afterwards its next look may be offered for advertisements.
    Ref<WeaponUnlockedPopup> Initialize(Ref<WeaponCustomization> skin, bool offerNextSkin, Type type);
    void Close() override;
    void PlaySound(EventSoundType type);

private:
    Ref<Label> weaponLabel;
    LocalizedString weaponPurchasedStringL{"popup.unlock.weapon"}, skinPurchasedStringL{"popup.unlock.skin"},
        abilityPurchasedStringL{"popup.unlock.ability"}, evolutionPurchasedStringL{"popup.unlock.evolution"},
        continueStringL{"button.continue"};
    std::vector<WeaponCustomizationOffsets> weaponCustomizationOffsets;
    std::vector<EventSound<EventSoundType>> eventSounds;
    Ref<AdWeaponOfferPopup> adWeaponOfferPopupTemplate;
    EDITOR_FIELDS(WeaponUnlockedPopup, ShowcasePopup, weaponLabel, weaponPurchasedStringL, skinPurchasedStringL,
                  abilityPurchasedStringL, evolutionPurchasedStringL, continueStringL, weaponCustomizationOffsets,
                  eventSounds, adWeaponOfferPopupTemplate)
    OPERATIONS(PlaySound, AnimationCompleted, TryClose)
    Ref<WeaponCustomization> assignedWeaponCustomization;
    bool showAdWeaponOfferPopupForNextSkin = false;
};
ENUM_NAMES(WeaponUnlockedPopup::Type, WeaponUnlocked, AbilityUnlocked, EvolutionUnlocked)
ENUM_NAMES(WeaponUnlockedPopup::EventSoundType, Title, WeaponName, Weapon)

/// A look for a kind of box, or a set of them.
class BoxUnlockedPopup : public ShowcasePopup {
public:
    enum class EventSoundType { Title, BoxName, Box };
    Ref<BoxUnlockedPopup> Initialize(Ref<BoxCustomization> skin);
    Ref<BoxUnlockedPopup> Initialize(const std::vector<Ref<BoxCustomization>>& skins, Ref<Picture> preview);
    void PlaySound(EventSoundType type);

private:
    Ref<Label> boxLabel;
    LocalizedString boxPurchasedStringL, boxBundlePurchasedStringL;
    std::vector<EventSound<EventSoundType>> eventSounds;
    EDITOR_FIELDS(BoxUnlockedPopup, ShowcasePopup, boxLabel, boxPurchasedStringL, boxBundlePurchasedStringL,
                  eventSounds)
    OPERATIONS(PlaySound, AnimationCompleted, TryClose)
};
ENUM_NAMES(BoxUnlockedPopup::EventSoundType, Title, BoxName, Box)

/// A scenery.
class BackgroundUnlockedPopup : public ShowcasePopup {
public:
    enum class EventSoundType { Title, BackgroundName, Background };
    Ref<BackgroundUnlockedPopup> Initialize(Ref<BackgroundCustomization> variant);
    void PlaySound(EventSoundType type);

private:
    Ref<Label> backgroundLabel;
    Ref<Image> backgroundGrid;
    LocalizedString backgroundPurchasedStringL;
    std::vector<EventSound<EventSoundType>> eventSounds;
    EDITOR_FIELDS(BackgroundUnlockedPopup, ShowcasePopup, backgroundLabel, backgroundGrid, backgroundPurchasedStringL,
                  eventSounds)
    OPERATIONS(PlaySound, AnimationCompleted, TryClose)
};
ENUM_NAMES(BackgroundUnlockedPopup::EventSoundType, Title, BackgroundName, Background)

}  // namespace Zandrel
