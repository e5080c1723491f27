#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// What a reward pays. The names also stand in statistics and logs.
enum class RewardType {
    Gold,
    XP,
    LevelTicket,
    RespawnKey,
    Crown,
    SpecialCrown,
    AbilityToken,
    EventCurrency,
    SpecialXP,
    LimitedEventWeapon,
    LuckyOneBooster,
    BlackBusterBooster,
    ComboLordBooster,
    AllBoosters,
    BronzeMedal,
    SilverMedal,
    GoldMedal,
    InsaneMedal,
    LuckyWheelWeapon,
    EvolutionToken,
    LimitedEventBoxSkins,
    LimitedEventBackground
};
ENUM_NAMES(RewardType, Gold, XP, LevelTicket, RespawnKey, Crown, SpecialCrown, AbilityToken, EventCurrency, SpecialXP,
           LimitedEventWeapon, LuckyOneBooster, BlackBusterBooster, ComboLordBooster, AllBoosters, BronzeMedal,
           SilverMedal, GoldMedal, InsaneMedal, LuckyWheelWeapon, EvolutionToken, LimitedEventBoxSkins,
           LimitedEventBackground)

enum class Gamemode { None, Classic, Sandbox, Hardcore, Challenge, ComboMode };
ENUM_NAMES(Gamemode, None, Classic, Sandbox, Hardcore, Challenge, ComboMode)

}  // namespace Zandrel
