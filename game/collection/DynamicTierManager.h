#pragma once

#include "game/Zandrel.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

class WeaponData;
class WeaponPathOrderData;

/// Knows the best weapon that the player owns on the standard path: weapons of tier Dynamic score and earn like it.
class DynamicTierManager : public SingletonDDOL<DynamicTierManager>, public IPreloadable {
public:
    /// Set once the save is settled.
    Ref<WeaponData> MirrorWeapon() const { return mirrorWeapon; }

    Routine InvokeLoadable() override { return InitializeDynamicTierManager(); }
    bool HasTaskFinished() const override { return taskFinished; }
    void OnTaskFailed() override { Finish(); }
    std::string PreloadableName() const override { return "Zandrel.Managers.DynamicTierManager"; }

protected:
    void OnCreated() override;

private:
    Routine InitializeDynamicTierManager();
    void Finish();
    void UpdateMirrorWeapon();
    void OnNewWeaponUnlocked(Ref<WeaponData>) { UpdateMirrorWeapon(); }

    Ref<WeaponPathOrderData> _defaultWeaponPathOrderData;
    EDITOR_FIELDS(DynamicTierManager, SingletonDDOL<DynamicTierManager>, _defaultWeaponPathOrderData)

    Ref<WeaponData> mirrorWeapon;
    bool taskFinished = false;
};

}  // namespace Zandrel
