#pragma once

#include "game/foundation/Records.h"

namespace Zandrel {

enum class BoxType;

/// Everything that can be set in the playground, as it is saved, kept as a loadout and sent to friends.
struct SandboxSettingsModel {
    /// How many throwers there are; the first is number 0.
    int GameScale = 0;
    std::vector<int> ActiveBoxSpawnerIndices;
    /// For each of the weapon places: the skin's id, none for an empty place.
    std::vector<std::optional<std::string>> WeaponCustomizationIDs;
    std::vector<BoxType> SelectedBoxTypes;
    std::vector<bool> WeaponAbilityEnabled = std::vector<bool>(4, true);
    float Gravity = 0;
    /// From 0 to 1.
    float IronCladChance = 0;
    int AbilityRequiredCharge = 50;
    /// In seconds.
    float AbilityDuration = 10;
    float TimeScale = 1;
    /// Ids of boxes with those of their skins.
    Records::Ordered<std::string> BoxCustomizationIDs;
    std::optional<std::string> BackgroundCustomizationID;
    bool IsCrazyBoxSpawnEnabled = false;
    /// In seconds.
    float CrazyBoxSpawnInterval = 2.5f;
    float BoxScale = 1;
    std::vector<int> WeaponLevels = std::vector<int>(4, 1);
    /// These two start from 1 in every visit: they are written for other readers, never read.
    static constexpr int TeleportBoxCount = 1, MiniSlimeCount = 1;
    bool IngamePopupsEnabled = true;
    RECORD_FIELDS(SandboxSettingsModel, GameScale, ActiveBoxSpawnerIndices, WeaponCustomizationIDs, SelectedBoxTypes,
                  WeaponAbilityEnabled, Gravity, IronCladChance, AbilityRequiredCharge, AbilityDuration, TimeScale,
                  BoxCustomizationIDs, BackgroundCustomizationID, IsCrazyBoxSpawnEnabled, CrazyBoxSpawnInterval,
                  BoxScale, WeaponLevels, TeleportBoxCount, MiniSlimeCount, IngamePopupsEnabled)
};

/// What each number can be set to, also by a friend's link.
struct SandboxRange {
    float least, most;
    float Bring(float value) const { return value >= least ? std::min(value, most) : least; }  // also what is no number
};
namespace SandboxRanges {
inline constexpr SandboxRange kGravity{0.5f, 12}, kIronCladChance{0, 1}, kAbilityCharge{1, 100},
    kAbilityDuration{1, 60}, kTimeScale{0.2f, 3}, kCrazyBoxSpawnInterval{0.5f, 10}, kBoxScale{0.5f, 2.5f};
}

/// Settings under a name of the player's. A place may have a name before it holds any.
struct SandboxLoadoutModel {
    std::string loadoutName;
    std::optional<SandboxSettingsModel> sandboxSettingsModel;
    /// For labels. It is a player's own word, so what looks like a tag in it is none, and it stays on one line.
    std::string ShownName() const {
        std::string shown;
        for (char c : loadoutName) {
            bool controls = static_cast<unsigned char>(c) < ' ';
            shown += c == '<' ? std::string("<\u200b") : std::string(1, controls ? ' ' : c);
        }
        return shown;
    }
    RECORD_FIELDS(SandboxLoadoutModel, loadoutName, sandboxSettingsModel)
};

}  // namespace Zandrel
