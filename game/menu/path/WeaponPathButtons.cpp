#include "game/collection/WeaponData.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/path/LevelSkipPopup.h"
#include "game/menu/path/WeaponPathSlots.h"
#include "game/menu/shop/AdWeaponsPopup.h"
#include "game/menu/shop/PremiumPathOffer.h"
#include "game/menu/shop/ShopBundle.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(WeaponPathSlotAdHandler);
COMPONENT(WeaponPathSlotIAPHandler);
COMPONENT(LevelTicketButton);
COMPONENT(WeaponPathMoreSimilarButton);
COMPONENT(ActionSlotFocusButton);

// --- for advertisements

void WeaponPathSlotAdHandler::Initialize(Ref<WeaponPathSlotLayout> layout) {
    adBuyButton->object->SetActive(true);
    adBuyButton->Initialize(layout->Slot()->AssignedWeaponData()->WeaponCustomizations().at(0),
                            CustomizationAdBuyButton::Source::WeaponPath);
    adBuyButton->OnAdWatched.Add(this, &WeaponPathSlotAdHandler::OnAdWatched);
    adBuyButton->WillUnlock.Add(For(this, [this] { unlockingWeaponThroughAd = true; }));
}

void WeaponPathSlotAdHandler::OnAdWatched() {
    constexpr float kPunch = 0.4f, kSeconds = 0.5f;
    if (unlockingWeaponThroughAd) return;
    for (Ref<Object> each : {levelDisplayBackground, weaponBackground, priceContainer}) {
        if (each->IsActive()) PunchScale(each, {kPunch, kPunch}, kSeconds);
    }
}

// --- for money

void WeaponPathSlotIAPHandler::Initialize(Ref<WeaponPathSlotLayout> layout) {
    slotLayout = layout;
    PremiumPathOfferManager::OnOfferStateChanged.Add(this, &WeaponPathSlotIAPHandler::RefreshUI);
    layout->Slot()->AssignedWeaponData()->OnUnlocked.Add(For(this, [this](Ref<Unlockable>) { RefreshUI(); }));
    RefreshUI();
}

/// Whether it can be seen or not: the slot in the middle shows its buttons later.
Ref<ButtonIAP> WeaponPathSlotIAPHandler::ActivePremiumButton() const {
    bool offer = WeaponOfferButtons::HasOffer(slotLayout->Slot()->AssignedWeaponData());
    return offer ? premiumWeaponOfferButton : premiumWeaponButton;
}

void WeaponPathSlotIAPHandler::RefreshUI() {
    Buttons().Show(slotLayout->Slot()->AssignedWeaponData());
    slotLayout->UpdateLayout();
}

// --- for a ticket

void LevelTicketButton::UpdateLayout(Ref<WeaponPathSlot> slot) {
    if (!weaponPathSlot) {
        weaponPathSlot = slot;
        defaultTicketColor = levelTicket->colour;
        defaultDescriptionColor = description->colour;
        Write(description, skipLevelTextL.Value() + " " + std::to_string(slot->GetLevelLock()) + "!");
    }
    bool has = LevelTicketManager::Instance()->Value() > 0;
    animator->SetBool("has_ticket", has);
    addIcon->SetActive(!has);
    levelTicket->colour = has ? defaultTicketColor : levelTicketDisabledColor;
    description->SetColour(has ? defaultDescriptionColor : descriptionDisabledColor);

    constexpr float kTop = -255, kBottom = -375, kMoves = 0.1f;
    bool below = slot->Layout()->HasSecondRoute() && !slot->AssignedWeaponData()->IsUnlocked();
    activeTween.Kill();
    activeTween = MoveLocalTo(object, {object->LocalPosition().x, below ? kBottom : kTop}, kMoves);
}

void LevelTicketButton::LevelTicketClicked() {
    if (LevelTicketManager::Instance()->Value() > 0) {
        DisplayManager::Instance()
            ->CreatePopup(levelSkipPopup)
            ->SetLevelManager(weaponPathSlot->WeaponPathManager()->GetLevelManager());
        return;
    }
    Ref<ShopBundleManager> bundles = ShopBundleManager::Instance();
    Ref<ShopBundle> starter = bundles ? bundles->FindBundle(ProductsIAP::StarterBoosterBundleV2) : Ref<ShopBundle>();
    Ref<MenuScreenTabManager> tabs = MenuScreenTabManager::Instance();
    starter ? tabs->OpenShop(Shop::Section::Offers, ProductsIAP::StarterBoosterBundleV2, true)
            : tabs->OpenShop(Shop::Section::LevelTickets, {}, true);
}

// --- more of them

void WeaponPathMoreSimilarButton::Initialize(Ref<WeaponData> weapon, WeaponPathType path) {
    weaponData = weapon;
    weaponPathType = path;
}

void WeaponPathMoreSimilarButton::OpenMoreSimilarArea() {
    if (weaponData->IsPremiumPathWeapon())
        return MenuScreenTabManager::Instance()->OpenShop(Shop::Section::PremiumPath, {}, true);
    if (!weaponData->IsForAds()) return;
    bool special = weaponPathType == WeaponPathType::Special;
    DisplayManager::Instance()
        ->CreatePopup(adWeaponsPopup)
        ->SetDefaultOpenTab(special ? AdWeaponsPopup::Tab::SpecialPath : AdWeaponsPopup::Tab::WeaponPath);
}

// --- back to the slot that matters

void ActionSlotFocusButton::OnCreated() {
    defaultXPos = rectTransform->AnchoredPosition().x;
    defaultPreviewAnimationPos = weaponPreviewAnimatorRT->AnchoredPosition();
    float away = rectTransform->GetRectangle().size.x * 2;
    outOfScreenXPos = alignment == Alignment::Left ? -away : away;
    Reset();
}

void ActionSlotFocusButton::MoveIn(const PathPreview& preview) {
    movingOut = false;
    object->SetActive(true);
    ShowPicture(preview);
    SlideTo(defaultXPos);
}

void ActionSlotFocusButton::ShowPicture(const PathPreview& preview) {
    preview.Show(weaponIcon, weaponIconAnimator);
    if (!preview.weapon) return;
    Vec2 offset = WeaponPreview::OffsetOf(weaponCustomizationOffsets, preview.weapon);
    weaponPreviewAnimatorRT->SetAnchoredPosition(defaultPreviewAnimationPos + offset);
}

Tween ActionSlotFocusButton::SlideTo(float x) {
    activeTween.Kill();
    return activeTween = MoveAnchoredTo(rectTransform, {x, rectTransform->AnchoredPosition().y}, animationSpeed);
}

void ActionSlotFocusButton::MoveOut() {
    if (std::exchange(movingOut, true)) return;
    SlideTo(outOfScreenXPos).Then(For(this, [this] { Reset(); }));
}

void ActionSlotFocusButton::Reset() {
    movingOut = false;
    activeTween.Kill();
    rectTransform->SetAnchoredPosition({outOfScreenXPos, rectTransform->AnchoredPosition().y});
    object->SetActive(false);
}

void ActionSlotFocusButton::ButtonClicked() {
    constexpr float kVolume = 0.2f;
    MoveOut();
    weaponPathManager->ScrollToActionSlot();
    Sounds()->PlayAudioClip(scrollToActionSlotSound, kVolume);
}

}  // namespace Zandrel
