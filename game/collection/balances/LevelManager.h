#pragma once

#include "game/collection/balances/LevelTrack.h"

namespace Zandrel {

/// Each track is a singleton with flags and events of its own.
template <class T>
class LevelManager : public SingletonDDOL<T, LevelTrack> {
public:
    static inline PerRun<bool> IsInitialized = false;
    static inline StaticEvent<> OnInitialized;  ///< just before IsInitialized turns true
    static inline StaticEvent<float> OnXPGained, OnXPWasted;
    static inline StaticEvent<> OnLevelUp;              ///< for every level
    static inline StaticEvent<int, int> OnLevelChange;  ///< once for all levels of one gain
    static inline StaticEvent<> OnLevelLockUpdated;
    static inline StaticEvent<int> OnCrownClaimed;  ///< with the level after the last

    /// Whether a weapon belongs to the path of this track.
    static bool ContainsWeapon(Ref<WeaponData> weapon) { return LevelManager::Instance()->HasWeapon(weapon); }

protected:
    void OnCreated() override;

    void RaiseInitialized() override {
        OnInitialized.Raise();
        IsInitialized = true;
    }
    void RaiseXPGained(float amount) override { OnXPGained.Raise(amount); }
    void RaiseXPWasted(float amount) override { OnXPWasted.Raise(amount); }
    void RaiseLevelUp() override { OnLevelUp.Raise(); }
    void RaiseLevelChange(int fromLevel, int toLevel) override { OnLevelChange.Raise(fromLevel, toLevel); }
    void RaiseLevelLockUpdated() override { OnLevelLockUpdated.Raise(); }
};

template <class T>
void LevelManager<T>::OnCreated() {
    SingletonDDOL<T, LevelTrack>::OnCreated();
    if (this->IsInstance()) Preloader::AddLoadable(this);
}

}  // namespace Zandrel
