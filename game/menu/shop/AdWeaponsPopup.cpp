#include "game/menu/shop/AdWeaponsPopup.h"

#include "game/collection/WeaponData.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/widgets/TabBar.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(AdWeaponCard);
COMPONENT(SkinAdWeaponCard);
COMPONENT(AdWeaponsOverview);
COMPONENT(WeaponPathAdWeaponsOverview);
COMPONENT(SpecialPathAdWeaponsOverview);
COMPONENT(SkinAdWeaponsOverview);
COMPONENT(AdWeaponsPopup);

// --- a card

void AdWeaponCard::InitializeSlot(Ref<WeaponCustomization> skin) {
    WeaponCard::InitializeSlot(skin);
    adButton->Initialize(skin, CustomizationAdBuyButton::Source::WeaponOverviewPopup);
    adButton->OnAdWatched.Add(this, &AdWeaponCard::OnAdWatched);
    adButton->WillUnlock.Add(For(this, [this] { unlockingWeapon = true; }));
    unbeatableOfferBadge->SetActive(AdWeaponManager::IsAdForWeaponUnbeatableOffer(skin));
}

void AdWeaponCard::OnAdWatched() {
    constexpr float kPunch = 0.2f, kSeconds = 0.5f;
    if (!unlockingWeapon) PunchScale(object, {kPunch, kPunch}, kSeconds);
}

void AdWeaponCard::SetClaimed() {
    WeaponCard::SetClaimed();
    adButton->object->SetActive(false);
    unbeatableOfferBadge->SetActive(false);
}

void SkinAdWeaponCard::OnStarted() { KeepUpToDate(this, &SkinAdWeaponCard::ShowLock); }

void SkinAdWeaponCard::ShowLock() {
    Ref<WeaponCustomizable> skins = weaponCustomization->GetWeaponCustomizable();
    Ref<Customization> before = skins->GetCustomizationBefore(weaponCustomization);
    bool locked = before && !before->IsUnlocked();
    lockedContainer->SetActive(locked);
    if (locked != adButton->IsDisabled()) locked ? adButton->DisableButton() : adButton->EnableButton();
    bool isSecond = skins->GetCustomizationPosition(weaponCustomization) == 1;
    Write(lockText, isSecond ? unlockWeaponFirstStringL : unlockSkinBeforeStringL);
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
    if (horizontalScrollbar && firstLocked) horizontalScrollbar->ShowInMiddle(*firstLocked);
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
