#include "game/menu/inventory/AdWeaponManager.h"

#include "game/collection/Database.h"
#include "game/collection/NoAdsPass.h"
#include "game/collection/RemoteConfigManager.h"
#include "game/collection/TierData.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPreview.h"
#include "game/foundation/AppState.h"
#include "game/foundation/Records.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/Period.h"

namespace Zandrel {

COMPONENT(AdWeaponManager);
COMPONENT(AdWeaponPreviewImage);

void AdWeaponManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    RemoteConfigManager::onInitialized.Add(this, &AdWeaponManager::OnRemoteConfigInitialized);
    AppState::OnAppStateLoaded.Add(this, &AdWeaponManager::OnAppStateLoaded);
}

void AdWeaponManager::OnRemoteConfigInitialized() {
    adLimitTimeoutHours =
        RemoteConfigManager::GetCount("ad_limit_timeout_hours", static_cast<int>(adLimitTimeoutHours));
}

double AdWeaponManager::SecondsOfAdLimit(const WeaponCustomization& skin) {
    double period = adLimitTimeoutHours * 3600.0;
    DateTime now = DateTime::Now(),
             began = DataManager::LoadDateTime(skin.KEY_WEAPON_CUSTOMIZATION_AD_LIMIT_DATE(), now.AddSeconds(-period));
    return std::max(0.0, SecondsUntilDue(period + began.SecondsSince(now), period));
}

void AdWeaponManager::OnAppStateLoaded() {
    auto list = [&](Ref<WeaponPathOrderData> path) {
        Skins skins;
        for (Ref<WeaponData> weapon : path->Order()) {
            if (weapon->IsForAds()) skins.push_back(weapon->GetDefaultWeaponCustomization());
        }
        return skins;
    };
    weaponPathAdWeapons = list(defaultWeaponPathOrderData);
    specialPathAdWeapons = list(specialPathOrderData);
    skinAdWeapons.clear();
    for (Ref<WeaponCustomization> skin : Database::GetAllWeaponCustomizations()) {
        if (skin->IsForAds() && !skin->IsDefaultItem()) skinAdWeapons.push_back(skin);
    }
}

bool AdWeaponManager::HidenSkinFilter(Ref<WeaponCustomization> skin) {
    return skin->GetWeaponData()->IsVisibleForPlayer();
}

// --- offers after rounds

Ref<WeaponCustomization> AdWeaponManager::GetNextAdWeaponCandidate() const {
    Ref<WeaponCustomization> candidate = CandidateOf(weaponPathAdWeapons);
    return candidate ? candidate : CandidateOf(specialPathAdWeapons);
}

Ref<WeaponCustomization> AdWeaponManager::CandidateOf(const Skins& skins) const {
    auto locked =
        std::find_if(skins.begin(), skins.end(), [](Ref<WeaponCustomization> skin) { return !skin->IsUnlocked(); });
    return locked == skins.end() || HasAdWeaponPopupBeenShown((*locked)->GetWeaponData()) ? Ref<WeaponCustomization>()
                                                                                          : *locked;
}

namespace {
std::vector<std::string> ShownOffers() {
    return Records::Load<std::vector<std::string>>(DataManagerKeys::AD_WEAPON_POPUP_SHOWN_IDS);
}
}  // namespace

bool AdWeaponManager::HasAdWeaponPopupBeenShown(Ref<WeaponData> weapon) const {
    std::vector<std::string> shown = ShownOffers();
    return std::find(shown.begin(), shown.end(), weapon->Id()) != shown.end();
}
void AdWeaponManager::MarkAdWeaponPopupShown(Ref<WeaponData> weapon) {
    if (HasAdWeaponPopupBeenShown(weapon)) return;
    std::vector<std::string> shown = ShownOffers();
    shown.push_back(weapon->Id());
    Records::Save(shown, DataManagerKeys::AD_WEAPON_POPUP_SHOWN_IDS);
}

bool AdWeaponManager::IsAdForWeaponUnbeatableOffer(Ref<WeaponCustomization> skin) {
    if (skin->IsUnlocked() || NoAdsPass::RemovedAdsActive) return false;
    using Tier = TierData::Type;
    Tier tier = skin->GetWeaponData()->Tier()->TierType();
    int ads = skin->AdsToWatch();
    if (tier == Tier::Legendary || tier == Tier::Dynamic || tier == Tier::Mythic) return ads < 3;
    if (tier == Tier::Rare || tier == Tier::Epic) return ads == 1;
    return skin->Id() == "df589b12-cc82-4fa2-8756-03614ac61565";
}

// --- a picture of one of them

void AdWeaponPreviewImage::OnStarted() { KeepUpToDate(this, &AdWeaponPreviewImage::Refresh); }

void AdWeaponPreviewImage::Refresh() {
    auto lastOf = [](const AdWeaponManager::Skins& skins, auto fits) {
        auto found = std::find_if(skins.rbegin(), skins.rend(), fits);
        return found == skins.rend() ? Ref<WeaponCustomization>() : *found;
    };
    auto isLocked = [](Ref<WeaponCustomization> skin) { return !skin->IsUnlocked(); };
    Ref<AdWeaponManager> manager = AdWeaponManager::Instance();
    Ref<WeaponCustomization> shown = lastOf(manager->WeaponPathAdWeapons(), isLocked);
    if (!shown) shown = lastOf(manager->SpecialPathAdWeapons(), isLocked);
    if (!shown) {
        shown = lastOf(manager->SkinAdWeapons(), [&](Ref<WeaponCustomization> skin) {
            return isLocked(skin) && AdWeaponManager::HidenSkinFilter(skin) && skin->CanBuyUnlockable();
        });
    }
    if (shown) WeaponPreview::Show(*shown, weaponPreviewImage, weaponPreviewAnimator);
}

}  // namespace Zandrel
