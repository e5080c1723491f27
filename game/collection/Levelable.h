#pragma once

#include "game/collection/Stats.h"
#include "game/foundation/DataManager.h"

namespace Zandrel {

/// The upgrade levels of an item, counted from 1. The present one stands in the save.
class Levelable : public Asset {
public:
    Event<int, int> OnLeveledUp;  ///< previous, current

    virtual int MaxLevel() const = 0;
    int GetCurrentLevel() const;
    /// Keeps it between 1 and the last level.
    void SetCurrentLevel(int level);

    /// Below 1 the first, beyond the last level the last.
    virtual const Stats& GetStats(int level) const = 0;
    virtual int GetUpgradeCost(int level) const = 0;

    virtual DataManagerKeys::Key LevelKey() const = 0;
    std::vector<DataManagerKeys::Key> GetKeys() const { return {LevelKey()}; }

protected:
    virtual void OnAfterLevelChanged(int /*previousLevel*/, int /*currentLevel*/) {}

private:
    EDITOR_FIELDS(Levelable, Asset)
};

template <class TStats>
struct LevelData {
    TStats stats;
    int upgradeCost = 0;  ///< in gold, from the level below
    RECORD_FIELDS(LevelData, stats, upgradeCost)
};

/// The same with levels of one kind of values.
template <class TStats>
class LevelableOver : public Levelable {
public:
    const std::vector<LevelData<TStats>>& Levels() const { return levels; }
    int MaxLevel() const override { return static_cast<int>(levels.size()); }
    const LevelData<TStats>& GetLevelData(int level) const {
        return levels.at(static_cast<size_t>(std::clamp(level, 1, std::max(1, MaxLevel())) - 1));
    }
    const LevelData<TStats>& GetCurrentLevelData() const { return GetLevelData(GetCurrentLevel()); }
    const LevelData<TStats>& GetMaxLevelData() const { return GetLevelData(MaxLevel()); }
    const Stats& GetStats(int level) const override { return GetLevelData(level).stats; }
    int GetUpgradeCost(int level) const override { return GetLevelData(level).upgradeCost; }

protected:
    std::vector<LevelData<TStats>> levels;
};

}  // namespace Zandrel
