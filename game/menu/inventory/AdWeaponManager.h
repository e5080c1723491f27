#pragma once

#include "engine/Image.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponPathOrderData.h"

namespace Zandrel {

/// Knows which weapons and looks can be had for advertisements, and which of them to offer next.
class AdWeaponManager : public SingletonDDOL<AdWeaponManager> {
public:
    using Skins = std::vector<Ref<WeaponCustomization>>;

    static inline PerRun<double> adLimitTimeoutHours = 12.0;
    /// Within these hours only so many advertisements count for a weapon: until they do again. 0 if they do.
    static double SecondsOfAdLimit(const WeaponCustomization& skin);

    const Skins& WeaponPathAdWeapons() const { return weaponPathAdWeapons; }
    const Skins& SpecialPathAdWeapons() const { return specialPathAdWeapons; }
    const Skins& SkinAdWeapons() const { return skinAdWeapons; }
    /// Looks of weapons that the player doesn't know of yet are left out of lists.
    static bool HidenSkinFilter(Ref<WeaponCustomization> skin);

    /// Empty if there is none.
    Ref<WeaponCustomization> GetNextAdWeaponCandidate() const;
    void MarkAdWeaponPopupShown(Ref<WeaponData> weapon);
    bool HasAdWeaponPopupBeenShown(Ref<WeaponData> weapon) const;
    static bool IsAdForWeaponUnbeatableOffer(Ref<WeaponCustomization> skin);

protected:
    void OnCreated() override;

private:
    void OnRemoteConfigInitialized();
    void OnAppStateLoaded();
    Ref<WeaponCustomization> CandidateOf(const Skins& skins) const;

    Ref<WeaponPathOrderData> defaultWeaponPathOrderData, specialPathOrderData;
    EDITOR_FIELDS(AdWeaponManager, SingletonDDOL<AdWeaponManager>, defaultWeaponPathOrderData, specialPathOrderData)
    Skins weaponPathAdWeapons, specialPathAdWeapons, skinAdWeapons;
};

/// Always shows something that can still be had for advertisements.
class AdWeaponPreviewImage : public Component {
protected:
    void OnStarted() override;

private:
    void Refresh();
    Ref<Image> weaponPreviewImage;
    Ref<Animator> weaponPreviewAnimator;
    EDITOR_FIELDS(AdWeaponPreviewImage, Component, weaponPreviewImage, weaponPreviewAnimator)
};

}  // namespace Zandrel
