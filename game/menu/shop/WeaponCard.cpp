#include "game/menu/shop/WeaponCard.h"

#include "game/collection/WeaponData.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/widgets/TabBar.h"
#include "game/menu/MoneyFunnelPopup.h"
#include "game/menu/inventory/UpgradePanels.h"
#include "game/menu/shop/PremiumPathOffer.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(WeaponCard);
COMPONENT(PremiumPathSlot);
COMPONENT(AdWeaponCard);
COMPONENT(SkinAdWeaponCard);
COMPONENT(AdWeaponsOverview);
COMPONENT(WeaponPathAdWeaponsOverview);
COMPONENT(SpecialPathAdWeaponsOverview);
COMPONENT(SkinAdWeaponsOverview);
COMPONENT(AdWeaponsPopup);

// --- any card

void WeaponCard::OnStarted() {
    if (weaponCustomization) weaponCustomization->OnUnlocked.Add(this, &WeaponCard::OnWeaponUnlocked);
}

void WeaponCard::InitializeSlot(Ref<WeaponCustomization> skin) {
    auto show = [](Ref<Label> label, const std::string& text) { LanguageTextFixer::SetTextLanguageAware(label, text); };
    weaponCustomization = skin;
    Ref<WeaponData> weapon = skin->GetWeaponData();
    Ref<TierData> tier = weapon->Tier();
    Colour colour = tier->Color();
    WeaponPreview::Show(*skin, weaponPreview, previewAnimator);
    previewAnimatorRT->SetAnchoredPosition(previewAnimatorRT->AnchoredPosition() +
                                           WeaponPreview::OffsetOf(weaponCustomizationOffsets, weapon));
    for (const TierLayoutData& each : tierLayoutData) {
        if (each.tier == tier->TierType()) background->picture = each.background;
    }
    show(weaponNameLabel, skin->UnlockableName().Value());
    show(tierLabel, tier->TierLocalized().Value());
    show(levelLabel, WeaponPreview::LevelText(*weapon, levelTextL, starterL));
    tierInfoContainer->picture = tier->TierBackground();
    if (levelContainer) levelContainer->picture = tier->LevelLabelContainer();

    bool isDynamic = tier->TierType() == TierData::Type::Dynamic, hasValue = !weapon->IsPowerup() && !isDynamic;
    currencyValueLabel->object->SetActive(hasValue);
    noCurrencyValueLabel->object->SetActive(!hasValue);
    show(currencyValueLabel, WeaponPreview::CurrencyBonusText(*weapon));
    show(noCurrencyValueLabel, (weapon->IsPowerup() ? powerupL : dynamicL).Value() + "!");
    for (Ref<Label> label : {tierLabel, currencyValueLabel, noCurrencyValueLabel}) label->SetColour(colour);
    powerupInfoContainer->SetActive(weapon->IsPowerup());
    tierInfoContainer->object->SetAnchoredPosition(weapon->IsPowerup() ? tierInfoContainerPowerupPos
                                                                       : tierInfoContainerNoPowerupPos);
    Assistant::SetParticleColor(particleSpread, colour);
    Assistant::SetParticleColor(particleHighlight, tier->HighlightColor());
    particleGlow->colour = colour.WithAlpha(particleGlow->colour.a);
    if (skin->IsUnlocked()) SetClaimed();
}

void WeaponCard::OpenUpgradePanel() { WeaponUpgradePopup::Open(weaponCustomization->GetWeaponData()); }

// --- for money

void PremiumPathSlot::OnCreated() {
    offer = {purchaseButton, offerButton, offerButtonTimerLabel};
    const ProductData* product = IAPManager::Instance()->GetProductData(productId);
    if (!product || product->upgradesToUnlock.empty()) return;
    IAPManager::onWillPurchase.Add(this, &PremiumPathSlot::OnWillPurchase);
    PremiumPathOfferManager::OnOfferStateChanged.Add(this, &PremiumPathSlot::RefreshUI);
    InitializeSlot(product->upgradesToUnlock.front());
    RefreshUI();
}

void PremiumPathSlot::RefreshUI() { offer.Show(weaponCustomization->GetWeaponData()); }

void PremiumPathSlot::SetClaimed() {
    WeaponCard::SetClaimed();
    offer.Hide();
}

void PremiumPathSlot::OnWillPurchase(const ProductData& bought) {
    const ProductData* own = IAPManager::Instance()->GetProductData(productId);
    if (bought.productIdentifier != productId && !(WeaponOfferButtons::HasOffer(weaponCustomization->GetWeaponData()) &&
                                                   bought.productIdentifier == own->offerProductIdentifier))
        return;
    Analytics::LogCustomEvent(productId, {{"player_level", PlayerLevelManager::Instance()->CurrentLevel()}});
}

// --- for advertisements

void AdWeaponCard::InitializeSlot(Ref<WeaponCustomization> skin) {
    WeaponCard::InitializeSlot(skin);
    adButton->Initialize(skin, CustomizationAdBuyButton::Source::WeaponOverviewPopup);
    adButton->OnAdWatched.Add(this, &AdWeaponCard::OnAdWatched);
    adButton->WillUnlock.Add(For(this, [this] {
        unlockingWeapon = true;
        unbeatableOfferBadge->SetActive(false);
    }));
    unbeatableOfferBadge->SetActive(AdWeaponManager::IsAdForWeaponUnbeatableOffer(skin));
}

void AdWeaponCard::OnAdWatched() {
    constexpr float kPunch = 0.2f, kSeconds = 0.5f;
    if (!unlockingWeapon) PunchScale(object, {kPunch, kPunch}, kSeconds);
}

void AdWeaponCard::SetClaimed() {
    WeaponCard::SetClaimed();
    adButton->object->SetActive(false);
}

void SkinAdWeaponCard::OnStarted() {
    AdWeaponCard::OnStarted();
    Ref<WeaponCustomizable> skins = weaponCustomization->GetWeaponCustomizable();
    Ref<Customization> before = skins->GetCustomizationBefore(weaponCustomization);
    if (!before || before->IsUnlocked()) return ShowLock(false);
    before->OnUnlocked.Add(this, &SkinAdWeaponCard::OnBeforeUnlocked);
    ShowLock(true);
    bool isSecond = skins->GetCustomizationPosition(weaponCustomization) == 1;
    LanguageTextFixer::SetTextLanguageAware(lockText,
                                            (isSecond ? unlockWeaponFirstStringL : unlockSkinBeforeStringL).Value());
}

void SkinAdWeaponCard::ShowLock(bool locked) {
    lockedContainer->SetActive(locked);
    locked ? adButton->DisableButton() : adButton->EnableButton();
}

// --- lists

namespace {

AdWeaponManager::Skins OwnedFirst(AdWeaponManager::Skins skins) {
    std::stable_partition(skins.begin(), skins.end(), [](Ref<WeaponCustomization> skin) { return skin->IsUnlocked(); });
    return skins;
}
bool HasLocked(const AdWeaponManager::Skins& skins, bool onlyVisible) {
    return std::any_of(skins.begin(), skins.end(), [&](Ref<WeaponCustomization> skin) {
        return !skin->IsUnlocked() && (!onlyVisible || AdWeaponManager::HidenSkinFilter(skin));
    });
}

}  // namespace

AdWeaponManager::Skins WeaponPathAdWeaponsOverview::GetAdWeapons() const {
    return OwnedFirst(AdWeaponManager::Instance()->WeaponPathAdWeapons());
}
AdWeaponManager::Skins SpecialPathAdWeaponsOverview::GetAdWeapons() const {
    return OwnedFirst(AdWeaponManager::Instance()->SpecialPathAdWeapons());
}
AdWeaponManager::Skins SkinAdWeaponsOverview::GetAdWeapons() const {
    AdWeaponManager::Skins skins = AdWeaponManager::Instance()->SkinAdWeapons();
    auto order = [](Ref<WeaponCustomization> skin) {
        return std::tuple(!skin->IsUnlocked(), !skin->CanBuyUnlockable(), skin->GetWeaponData()->Tier()->SortOrder(),
                          skin->GetWeaponData()->InventorySortPriority());
    };
    std::stable_sort(skins.begin(), skins.end(), [&](auto a, auto b) { return order(a) < order(b); });
    return skins;
}

void AdWeaponsOverview::OnStarted() {
    Ref<Object> firstLocked;
    for (Ref<WeaponCustomization> skin : GetAdWeapons()) {
        if (!CanInstantiate(skin)) continue;
        Ref<AdWeaponCard> card = Instantiate(adWeaponCardTemplate, contentTransform);
        card->InitializeSlot(skin);
        if (!firstLocked && !skin->IsUnlocked()) firstLocked = Ref<Object>(card->object);
    }
    if (horizontalScrollbar && firstLocked)
        After(this, 0, [this, firstLocked] { horizontalScrollbar->ShowInMiddle(*firstLocked); });
}

AdWeaponsPopup::Tab AdWeaponsPopup::FirstTabToOpen() {
    Ref<AdWeaponManager> manager = AdWeaponManager::Instance();
    if (HasLocked(manager->WeaponPathAdWeapons(), false)) return Tab::WeaponPath;
    if (HasLocked(manager->SpecialPathAdWeapons(), false)) return Tab::SpecialPath;
    return HasLocked(manager->SkinAdWeapons(), true) ? Tab::Skins : Tab::None;
}

void AdWeaponsPopup::OnStarted() {
    MoneyFunnelPopup::OnStarted();
    Tab tab = defaultOpenTab == Tab::None ? FirstTabToOpen() : defaultOpenTab;
    tabBar->Initialize({}, std::max(0, static_cast<int>(tab)));
    Sounds()->PlayAudioClip(appearSound);
}

}  // namespace Zandrel
