// The small things of the menu's first tab that react to what the player has.
#include "engine/Animator.h"
#include "game/collection/NoAdsPass.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/widgets/Buttons.h"
#include "game/menu/path/WeaponPathSlots.h"
#include "game/menu/shop/AdWeaponsPopup.h"
#include "game/menu/shop/ShopBundlePopup.h"

namespace Zandrel {

/// Opens the weapons for advertisements, and says when one can still be had.
class AdWeaponsButton : public UIPopupButton {
protected:
    void OnCreated() override { KeepUpToDate(this, &AdWeaponsButton::UpdateBadge); }

private:
    void UpdateBadge() { freeBadge->SetActive(AdWeaponsPopup::FirstTabToOpen() != AdWeaponsPopup::Tab::None); }
    Ref<Object> freeBadge;
    EDITOR_FIELDS(AdWeaponsButton, UIPopupButton, freeBadge)
};
COMPONENT(AdWeaponsButton);

/// Sells the pass without advertisements; who has it sees what it brings.
class NoAdsBundleButton : public Component {
public:
    void OnButtonClicked() {
        if (NoAdsPass::RemovedAdsActive) {
            DisplayManager::Instance()->CreatePopup(premiumBundleInfoPopup);
        } else if (Ref<ShopBundlePopup> popup = DisplayManager::Instance()->CreatePopup(shopBundlePopupTemplate)) {
            popup->Initialize(ProductsIAP::NoAdsBundle, {}, false);
        }
    }

protected:
    void OnCreated() override {
        if (NoAdsPass::RemovedAdsActive) return ShowOwned();
        NoAdsPass::OnAdsRemoved.Add(this, &NoAdsBundleButton::ShowOwned);
        IAPBundleManager::Instance()->FollowOffer(*this, ProductsIAP::NoAdsBundle, offerTimerLabel,
                                                  [this](bool runs) { ShowOffer(runs); });
    }

private:
    void ShowOwned() {
        constexpr float kPremiumSize = 0.92f;
        if (removeIfPremiumActive) return Destroy(object);
        ShowOffer(false);
        removeIcon->SetActive(false);
        adIconImage->picture = premiumSprite;
        adIconImage->object->SetAnchoredPosition({});
        adIconImage->object->SetSize(adIconImage->object->GetRectangle().size * kPremiumSize);
    }
    void ShowOffer(bool runs) {
        offerBadge->SetActive(runs);
        offerTimerBadge->SetActive(runs);
    }

    bool removeIfPremiumActive = true;
    Ref<ShopBundlePopup> shopBundlePopupTemplate;
    Ref<Object> offerBadge, offerTimerBadge;
    Ref<Label> offerTimerLabel;
    Ref<Object> removeIcon;
    Ref<Image> adIconImage;
    Ref<Picture> premiumSprite;
    Ref<UIPopup> premiumBundleInfoPopup;
    EDITOR_FIELDS(NoAdsBundleButton, Component, removeIfPremiumActive, shopBundlePopupTemplate, offerBadge,
                  offerTimerBadge, offerTimerLabel, removeIcon, adIconImage, premiumSprite, premiumBundleInfoPopup)
    OPERATIONS(OnButtonClicked)
};
COMPONENT(NoAdsBundleButton);

/// Shows which weapon comes next on the path.
class WeaponPathMainMenuButton : public Component {
protected:
    void OnStarted() override {
        defaultPreviewAnimationPos = weaponPreviewAnimatorRT->AnchoredPosition();
        KeepUpToDate(this, &WeaponPathMainMenuButton::Refresh);
    }

private:
    void Refresh() {
        std::optional<PathPreview> preview = weaponPathManager->GetActionSlotPreview();
        if (!preview) return;
        preview->Show(weaponIcon, previewAnimator);
        Vec2 offset = preview->weapon ? WeaponPreview::OffsetOf(weaponCustomizationOffsets, preview->weapon) : Vec2{};
        weaponPreviewAnimatorRT->SetAnchoredPosition(defaultPreviewAnimationPos + offset);
    }
    Ref<WeaponPathManagerBase> weaponPathManager;
    Ref<Image> weaponIcon;
    Ref<Animator> previewAnimator;
    Ref<Object> weaponPreviewAnimatorRT;
    std::vector<WeaponCustomizationOffsets> weaponCustomizationOffsets;
    EDITOR_FIELDS(WeaponPathMainMenuButton, Component, weaponPathManager, weaponIcon, previewAnimator,
                  weaponPreviewAnimatorRT, weaponCustomizationOffsets)
    Vec2 defaultPreviewAnimationPos;
};
COMPONENT(WeaponPathMainMenuButton);

/// Lets a button shrink and come back when it is tapped.
class ButtonClickPop : public Component {
protected:
    void OnCreated() override {
        object->Find<Button>()->onClick.Add(For(this, [this] { Pop(); }));
    }

private:
    Routine Pop() {
        constexpr float kScale = 0.75f, kSeconds = 0.1f;
        if (std::exchange(animationActive, true)) co_return;
        Vec2 scale = object->Scale();
        co_await ScaleTo(object, scale * kScale, kSeconds).InRealTime(useUnscaledTime);
        co_await ScaleTo(object, scale, kSeconds).InRealTime(useUnscaledTime);
        animationActive = false;
    }
    bool useUnscaledTime = false;
    EDITOR_FIELDS(ButtonClickPop, Component, useUnscaledTime)
    bool animationActive = false;
};
COMPONENT(ButtonClickPop);

/// Turns and pulses for ever.
class rotate : public Component {
protected:
    void OnFrame() override {
        constexpr float kTurn = 100;  // degrees a second
        constexpr double kPulse = 2;  // seconds
        float way = static_cast<float>(1 - std::abs(std::fmod(Clock::Now(), kPulse) - 1));
        object->SetLocalAngle(object->LocalAngle() + kTurn * Clock::Delta());
        object->SetScale(Lerp(0.5f, 1.5f, way));
    }

private:
    EDITOR_FIELDS(rotate, Component)
};
COMPONENT(rotate);

/// Tells that the name of the game has come in.
class GameTitleAnimationEvents : public Component {
public:
    static inline StaticEvent<> onComplete;
    void TriggerOnCompleteEvent() { onComplete.Raise(); }

private:
    EDITOR_FIELDS(GameTitleAnimationEvents, Component)
    OPERATIONS(TriggerOnCompleteEvent)
};
COMPONENT(GameTitleAnimationEvents);

}  // namespace Zandrel
