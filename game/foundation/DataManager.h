#pragma once

#include "game/Zandrel.h"
#include "game/foundation/DataManagerKeys.h"

namespace Zandrel {

/// A key was used with another type than its own: a mistake of the caller, nothing is read or written.
class KeyTypeException : public std::logic_error {
    using std::logic_error::logic_error;
};

/// The only way in which the game keeps anything: typed values under fixed keys, here and in the cloud.
/// A value reaches the disk with the next SaveSavefile.
class DataManager {
public:
    using Key = DataManagerKeys::Key;

    // A key used with another type than its own throws.
    static void Save(int value, const Key& key);
    static void Save(float value, const Key& key);
    static void Save(const std::string& value, const Key& key);
    static void Save(const char* value, const Key& key) { Save(std::string(value), key); }
    static void Save(bool value, const Key& key);
    static void Save(DateTime value, const Key& key);
    static int LoadInt(const Key& key, int fallback = 0);
    static float LoadFloat(const Key& key, float fallback = 0);
    static std::string LoadString(const Key& key, const std::string& fallback = "");
    static bool LoadBool(const Key& key, bool fallback = false);
    /// A missing date is stored as the fallback, so that the next call gives the same.
    static DateTime LoadDateTime(const Key& key, DateTime fallback);

    /// Lets everyone write their state, then writes it to the disk and asks the cloud to synchronise.
    /// Does nothing until saving is allowed.
    static void SaveSavefile();
    static inline StaticEvent<> onBeforeSavingSavefile;
    static inline PerRun<bool> IsSavingAllowed = false;
    /// Set for the rest of a run whose first synchronisation failed.
    static inline PerRun<bool> BlockCloudCommunication = false;

    struct Playtimes {
        float local, cloud;
    };
    static Playtimes GetPlaytimes();

    /// Copies all keys that travel and the additional ones, a few each frame, in the routines of `host`. What the one
    /// side doesn't hold stays on the other.
    static Routine MoveLocalToCloudState(Component& host, const std::vector<Key>& additionalKeys);
    static Routine MoveCloudToLocalState(Component& host, const std::vector<Key>& additionalKeys);

    /// Forgets everything, here and in the cloud. Nothing is saved any more: who calls it restarts the program.
    static void DeleteEntireGamestate();
    static inline StaticEvent<> onDeleteGamestate;
};

/// Saves when scenes change, and when the program is left.
class SavefileSavingManager : public SingletonDDOL<SavefileSavingManager> {
protected:
    void OnCreated() override;
    void OnAppPaused(bool pause) override;
    void OnAppQuitting() override;

private:
    void OnSceneLoaded(int);
    EDITOR_FIELDS(SavefileSavingManager, SingletonDDOL<SavefileSavingManager>)
    int counter = 0;
};

}  // namespace Zandrel
