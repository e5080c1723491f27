#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class BackgroundData;
class BoxData;
class WeaponCustomization;
class WeaponData;

/// The whole catalogue, in the order in which screens and the cloud list it.
class Database : public PrivateSingletonDDOL<Database> {
public:
    /// Every player has it, and it stands in for one that is missing.
    static Ref<WeaponData> DefaultWeapon() { return Instance()->defaultWeapon; }
    static const std::vector<Ref<WeaponData>>& GetAllWeaponData() { return Instance()->weaponData; }
    static const std::vector<Ref<WeaponCustomization>>& GetAllWeaponCustomizations() {
        return Instance()->weaponCustomizations;
    }
    static const std::vector<Ref<BoxData>>& GetAllBoxData() { return Instance()->boxData; }
    /// As the player browses them: what he may see, by tier.
    static std::vector<Ref<WeaponData>> GetVisibleWeapons();
    static std::vector<Ref<BoxData>> GetBoxesByTier();
    static Ref<BackgroundData> GetBackgroundData() { return Instance()->backgroundData; }

protected:
    void OnCreated() override;

private:
    Ref<WeaponData> defaultWeapon;
    std::vector<Ref<WeaponData>> weaponData;
    std::vector<Ref<BoxData>> boxData;
    Ref<BackgroundData> backgroundData;
    EDITOR_FIELDS(Database, PrivateSingletonDDOL<Database>, defaultWeapon, weaponData, boxData, backgroundData)
    std::vector<Ref<WeaponCustomization>> weaponCustomizations;  // those of all weapons, in their order
};

}  // namespace Zandrel
