#pragma once

#include "game/foundation/AppState.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/IPreloadable.h"

namespace Zandrel {

class CodeHolder;
class Unlockable;
class WeaponCustomization;
class WeaponData;

/// Turns the save into the running game's state: settles whether the cloud's or the device's holds, chooses the
/// language, gives the first gifts, counts the start, and then tells everyone that the state is there.
class GameInitializer : public Component, public AppState, public IPreloadable {
public:
    Routine InvokeLoadable() override { return LoadGameState(); }
    bool HasTaskFinished() const override { return taskFinished; }
    void OnTaskFailed() override;
    std::string PreloadableName() const override { return "Zandrel.PreloadScene.GameInitializer"; }

protected:
    void OnCreated() override;

private:
    Routine LoadGameState();
    void Try(void (GameInitializer::*step)());
    void ChooseLanguage();
    Routine PrewarmFontAtlas();
    std::vector<DataManagerKeys::Key> GetDynamicKeys() const;
    void OnGameServiceAuthSucceeded();
    void ForceSavefileLoad();
    void OnSynchronizeComplete(bool success);
    Routine SynchronizeSaveData();
    void UnlockDefaultUpgradables();
    void InitializeApp();
    void AppLaunched();
    void CountPlayerDay();
    void LoadSettings();

    bool showLogs = false;
    Ref<CodeHolder> codesToSynchronize;
    std::vector<Ref<Unlockable>> defaultUnlockedItems;
    Ref<WeaponData> defaultSelectedWeapon;
    Ref<WeaponCustomization> defaultSelectedWeaponUpgrade;
    bool debugWeaponUnlock = false;
    std::vector<Ref<WeaponData>> unlockedDebugWeapons;
    std::string overwriteLanguage;
    EDITOR_FIELDS(GameInitializer, Component, showLogs, codesToSynchronize, defaultUnlockedItems, defaultSelectedWeapon,
                  defaultSelectedWeaponUpgrade, debugWeaponUnlock, unlockedDebugWeapons, overwriteLanguage)

    bool synchronizing = false, savefileSynchronized = false, taskFinished = false;
};

}  // namespace Zandrel
