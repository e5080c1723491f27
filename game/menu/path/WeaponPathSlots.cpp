#include "game/menu/path/WeaponPathSlots.h"

#include "game/collection/TierData.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/inventory/UpgradePanels.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(WeaponPathSlotElement);
COMPONENT(EmptyPathSlot);
COMPONENT(CrownPathSlot);
COMPONENT(WeaponPathSlot);
COMPONENT(WeaponPathSlotLayout);

namespace {

constexpr float kGrowSeconds = 0.1f, kCard = 1.1f, kPicture = 1.4f, kRestingAngle = 20, kCentredAngle = 10;
void ScaleEvenly(Ref<Object> what, float scale) { ScaleTo(what, {scale, scale}, kGrowSeconds); }

}  // namespace

void WeaponPathSlotElement::Initialize(Ref<WeaponPathManagerBase> manager, int index) {
    weaponPathManager = manager;
    pathIndex = index;
    object->SetName(TypeName() + " " + std::to_string(index));
    object->SetOrder(-index);  // the road to a slot runs below the one before it
}

void PathPreview::Show(Ref<Image> still, Ref<Animator> moving) const {
    if (weapon) {
        WeaponPreview::Show(*weapon, still, moving);
    } else {
        moving->object->SetActive(false);
        still->object->SetActive(true);
        still->picture = sprite;
    }
    still->object->SetScale(scale);
    still->object->SetLocalAngle(rotation);
}

// --- the start

void EmptyPathSlot::Initialize(Ref<WeaponPathManagerBase> manager, int index) {
    WeaponPathSlotElement::Initialize(manager, index);
    arrow->SetActive(index > 0);
    Write(levelLabel, std::to_string(index + 1));
}
void EmptyPathSlot::PostInitialize() {
    if (!copyColorOfFirstWeaponSlot) return;
    Ref<WeaponPathSlotLayout> first = weaponPathManager->WeaponSlots().front()->Layout();
    levelLabelContainer->picture = first->Slot()->AssignedWeaponData()->Tier()->LevelLabelContainer();
    previewImageContainer->picture = first->WeaponBackground()->picture;
}
PathPreview EmptyPathSlot::GetPreview() const { return {{}, previewImage->picture, 0.8f, 0}; }

void EmptyPathSlot::OnSlotCentered(int index) {
    constexpr float kOwnPicture = 1.325f;
    bool centred = index == pathIndex;
    if (!centred && !isSlotCentered) return;
    isSlotCentered = centred;
    ScaleEvenly(levelLabelContainer->object, centred ? kCard : 1);
    ScaleEvenly(previewImageContainer->object, centred ? kCard : 1);
    ScaleEvenly(previewImage->object, centred ? kOwnPicture : 1);
    TurnTo(previewImage->object, centred ? -kCentredAngle : 0, kGrowSeconds);
}

// --- the crown

void CrownPathSlot::Initialize(Ref<WeaponPathManagerBase> manager, int index) {
    WeaponPathSlotElement::Initialize(manager, index);
    const auto& order = manager->OrderData()->Order();
    weaponToUnlockFirst = order.at(order.size() - 1);
    previewImage->picture = manager->GetLevelManager().GetCrownPreviewSprite();
}
void CrownPathSlot::PostInitialize() {
    Ref<WeaponPathSlot> last = weaponPathManager->WeaponSlots().back();
    Ref<TierData> tier = last->AssignedWeaponData()->Tier();
    if (!copyColorOfPreviousSlot || !tier) return;
    previewImageContainer->picture = last->Layout()->WeaponBackground()->picture;
    tierBackground->picture = tier->TierBackground();
    Write(tierLabel, tier->TierLocalized());
    tierLabel->SetColour(tier->Color());
}
void CrownPathSlot::Refresh() {
    bool reached = weaponPathManager->GetLevelManager().CurrentLevel() >= GetLevelLock();
    levelLabelContainer->picture = reached ? weaponToUnlockFirst->Tier()->LevelLabelContainer() : lockedLevelDisplay;
    claimButton->SetActive(Claimable() && !isActionSlot);
}
PathPreview CrownPathSlot::GetPreview() const { return {{}, previewImage->picture, 0.8f, 0}; }

bool CrownPathSlot::Claimable() const {
    const LevelTrack& track = weaponPathManager->GetLevelManager();
    return track.CurrentLevel() >= track.MaxLevel() && weaponToUnlockFirst->IsUnlocked() &&
           !track.IsLevelCrownClaimed();
}
void CrownPathSlot::Claim() {
    if (Claimable()) weaponPathManager->ClaimCrown();
}

void CrownPathSlot::SetActionSlot() {
    isActionSlot = true;
    Refresh();
}

void CrownPathSlot::OnSlotCentered(int index) {
    constexpr float kClaimVolume = 0.5f;
    bool centred = index == pathIndex;
    if (!centred && !isSlotCentered) return;
    isSlotCentered = centred;
    if (centred && std::exchange(isActionSlot, false)) {
        Refresh();
        if (Claimable()) Sounds()->PlayAudioClip(claimSoundEffect, kClaimVolume);
        animator->SetTrigger("popup");
    }
    ScaleEvenly(levelLabelContainer->object, centred ? kCard : 1);
    ScaleEvenly(previewImageContainer->object, centred ? kCard : 1);
    ScaleEvenly(previewImage->object, centred ? kPicture : 1);
}

// --- a weapon

void WeaponPathSlot::SetWeaponData(Ref<WeaponData> weapon) {
    assignedWeaponData = weapon;
    weaponPathSlotLayout->InitializeLayout();
}

WeaponPathSlot::SlotState WeaponPathSlot::State() const {
    if (assignedWeaponData->IsUnlocked())
        return assignedWeaponData->IsSelected() ? SlotState::Selected : SlotState::UnlockedButNotSelected;
    bool reached = weaponPathManager->GetLevelManager().CurrentLevel() >= GetLevelLock();
    return reached ? SlotState::CanBeBought : SlotState::Locked;
}

void WeaponPathSlot::Refresh() {
    SlotState now = State();
    if (std::exchange(shownState, now) != now) weaponPathSlotLayout->UpdateLayout();
    weaponPathSlotLayout->Refresh();
}

void WeaponPathSlot::OpenUpgradePanel() { WeaponUpgradePopup::Open(assignedWeaponData); }

void WeaponPathSlot::LevelLockInfoButtonClicked() {
    if (Ref<WeaponData> next = weaponPathManager->GetLevelManager().GetNextWeaponToUnlock()) {
        DisplayManager::Instance()->CreateTextPopup(levelLockInfoL.With("$WeaponName", next->UnlockableName().Value()),
                                                    true);
    }
}

void WeaponPathSlot::PreparePathOpening() { weaponPathSlotLayout->PreparePathOpening(); }
Ref<Slider> WeaponPathSlot::GetLevelSlider() const { return weaponPathSlotLayout->LevelSlider(); }
void WeaponPathSlot::SetActionSlot() { weaponPathSlotLayout->SetActionSlot(); }
PathPreview WeaponPathSlot::GetPreview() const {
    return {assignedWeaponData->GetDefaultWeaponCustomization(), {}, 1, kRestingAngle};
}

void WeaponPathSlot::OnSlotCentered(int index) {
    bool centred = index == pathIndex;
    weaponPathSlotLayout->OnSlotCentered(centred);
    if (std::exchange(isSlotCentered, centred) && !centred) OnSlotUncenteredEvent.Raise();
    if (centred) OnSlotCenteredEvent.Raise();
}

// --- how it looks

void WeaponPathSlotLayout::InitializeLayout() {
    Ref<WeaponData> weapon = weaponPathSlot->AssignedWeaponData();
    Ref<TierData> tier = weapon->Tier();
    defaultLevelSliderBackground = levelSliderBackground->picture;
    Write(levelLabel, std::to_string(weapon->RequiredPlayerLevel()));
    Write(weaponLabel, weapon->UnlockableName());
    for (Ref<Label> price : {priceLabel, goldBuyButtonPriceLabel})
        Write(price, ExtensionMethods::FormatWithSeparators(weapon->ItemPrice()));
    priceContainer->SetActive(false);
    goldBuyButton->Initialize(weapon->GetDefaultWeaponCustomization());

    bool locked = !weapon->IsUnlocked(), forMoney = weapon->IsPremiumPathWeapon(),
         forAds = !forMoney && weapon->IsForAds();
    if (forMoney) object->Find<WeaponPathSlotIAPHandler>()->Initialize(this);
    if (locked && forAds) object->Find<WeaponPathSlotAdHandler>()->Initialize(this);
    moreSimilarButton->Initialize(weapon, weaponPathSlot->WeaponPathManager()->PathType());

    powerupLabel->SetActive(weapon->IsPowerup());
    arrow->SetActive(true);
    weaponBackground->picture = tier->PreviewImageContainer();
    tierInfo->picture = tier->TierBackground();
    Write(tierLabel, tier->TierLocalized());
    tierLabel->SetColour(tier->Color());
    bool shines = tier->TierType() == TierData::Type::Legendary || tier->TierType() == TierData::Type::Mythic;
    for (Ref<Shine> shine : shineEffects) shine->SetEnabled(shines);
    Ref<WeaponCustomization> skin = weapon->GetDefaultWeaponCustomization();
    WeaponPreview::Show(*skin, weaponPreviewImage, weaponPreviewAnimator);
    previewAnimatorRT->SetAnchoredPosition(previewAnimatorRT->AnchoredPosition() +
                                           WeaponPreview::OffsetOf(weaponCustomizationOffsets, skin));
}

Ref<Object> WeaponPathSlotLayout::routeButton() const {
    Ref<WeaponData> weapon = weaponPathSlot->AssignedWeaponData();
    if (weapon->IsPremiumPathWeapon())
        return Ref<Object>(object->Find<WeaponPathSlotIAPHandler>()->ActivePremiumButton()->object);
    if (weapon->IsForAds()) return Ref<Object>(object->Find<WeaponPathSlotAdHandler>()->Button()->object);
    return {};
}

bool WeaponPathSlotLayout::IsOwned() const { return weaponPathSlot->AssignedWeaponData()->IsUnlocked(); }

/// What the player has, wears, and can't have yet, at a glance.
void WeaponPathSlotLayout::ShowOwnership() {
    const WeaponData& weapon = *weaponPathSlot->AssignedWeaponData();
    bool locked = weaponPathSlot->State() == WeaponPathSlot::SlotState::Locked;
    ownedMark->SetActive(IsOwned());
    equippedMark->SetActive(weaponPathSlot->State() == WeaponPathSlot::SlotState::Selected && !weapon.IsPowerup());
    if (IsOwned()) priceContainer->SetActive(false);
    bool reached =
        weaponPathSlot->WeaponPathManager()->GetLevelManager().CurrentLevel() >= weaponPathSlot->GetLevelLock();
    levelDisplayBackground->picture = reached ? weapon.Tier()->LevelLabelContainer() : lockedLevelDisplay;
    for (Ref<Image> picture : {weaponPreviewImage, weaponPreviewAnimator->object->Find<Image>()})
        picture->colour = locked ? lockedPreviewColor : Colour{};
}

void WeaponPathSlotLayout::UpdateLayout() {
    constexpr float kSimilar = -330, kBelowCountdown = -366;
    using State = WeaponPathSlot::SlotState;
    State state = weaponPathSlot->State();
    bool locked = state == State::Locked, buyable = state == State::CanBeBought;
    goldBuyButton->object->SetActive(buyable);
    if (Ref<Object> route = routeButton()) {
        route->SetActive(locked || buyable);
        route->SetAnchoredPosition({route->AnchoredPosition().x, buyable ? secondButtonYPos : firstButtonYPos});
    }
    bool counts = WeaponOfferButtons::HasOffer(weaponPathSlot->AssignedWeaponData());
    moreSimilarButton->object->SetAnchoredPosition({0, counts ? kBelowCountdown : kSimilar});
}

void WeaponPathSlotLayout::Refresh() {
    ShowOwnership();
    UpdatePurchaseButton();
    UpdateLevelLock();
}

void WeaponPathSlotLayout::UpdatePurchaseButton() {
    if (weaponPathSlot->State() != WeaponPathSlot::SlotState::CanBeBought) return;
    bool inOrder = weaponPathSlot->WeaponPathManager()->OrderData()->AllPreviousWeaponsUnlocked(
        weaponPathSlot->AssignedWeaponData());
    if (inOrder == goldBuyButton->IsDisabled())
        inOrder ? goldBuyButton->EnableButton() : goldBuyButton->DisableButton();
}

void WeaponPathSlotLayout::UpdateLevelLock() {
    const LevelTrack& track = weaponPathSlot->WeaponPathManager()->GetLevelManager();
    int needed = weaponPathSlot->GetLevelLock();
    bool isBeyondLock = needed > track.LockedLevel(), isNext = needed == track.CurrentLevel() + 1 && !isBeyondLock;
    levelLock->SetActive(needed == track.LockedLevel() + 1);
    levelSliderBackground->picture = isBeyondLock ? lockedLevelSliderBackground : defaultLevelSliderBackground;
    levelTicketButton->object->SetActive(isNext);
    if (isNext) levelTicketButton->UpdateLayout(weaponPathSlot);
    bool locked = weaponPathSlot->State() == WeaponPathSlot::SlotState::Locked;
    moreSimilarButton->object->SetActive(locked && !isNext && HasSecondRoute());
}

// --- in the middle

void WeaponPathSlotLayout::PreparePathOpening() {
    for (Ref<Object> detail : {priceContainer, light}) detail->SetActive(false);
}

void WeaponPathSlotLayout::SetActionSlot() {
    isActionSlot = true;
    if (weaponPathSlot->State() != WeaponPathSlot::SlotState::CanBeBought) return;
    goldBuyButton->object->SetActive(false);
    if (Ref<Object> route = routeButton()) route->SetActive(false);
}

Ref<Object> WeaponPathSlotLayout::Preview() const {
    bool moves = static_cast<bool>(weaponPathSlot->AssignedWeaponData()->PreviewAnimation());
    return moves ? weaponPreviewAnimatorContainer : weaponPreviewContainer;
}

void WeaponPathSlotLayout::OnSlotCentered(bool centred) {
    constexpr float kName = 1.2f, kRouteComesLater = 0.2f;
    if (!centred && !isSlotCentered) return;
    isSlotCentered = centred;
    if (centred && std::exchange(isActionSlot, false)) {
        if (weaponPathSlot->State() == WeaponPathSlot::SlotState::CanBeBought) {
            goldBuyButton->object->SetActive(true);
            ExtensionMethods::CallAfterDelay(
                this,
                [this] {
                    Ref<Object> route = routeButton();
                    if (route && weaponPathSlot->State() == WeaponPathSlot::SlotState::CanBeBought)
                        route->SetActive(true);
                },
                kRouteComesLater);
        }
        object->Find<Animator>()->SetTrigger("popup");
    }
    for (Ref<Object> detail : {infoButton, light, priceContainer}) {
        if (centred && detail == priceContainer && IsOwned()) continue;
        if (centred) {
            detail->SetActive(true);
            detail->SetScale(0);
            ScaleTo(detail, {1, 1}, kGrowSeconds).With(Ease::OutBounce);
        } else {
            ScaleTo(detail, {0, 0}, kGrowSeconds).Then(For(this, [this, detail] {
                if (!isSlotCentered) detail->SetActive(false);
            }));
        }
    }
    ScaleEvenly(weaponLabel->object, centred ? kName : 1);
    ScaleEvenly(levelDisplayBackground->object, centred ? kCard : 1);
    ScaleEvenly(weaponBackground->object, centred ? kCard : 1);
    ScaleEvenly(Preview(), centred ? kPicture : 1);
    if (Preview() == weaponPreviewContainer)
        TurnTo(weaponPreviewContainer, centred ? kCentredAngle : kRestingAngle, kGrowSeconds);
}

}  // namespace Zandrel
