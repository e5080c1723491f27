#pragma once

#include "engine/Picture.h"
#include "game/Zandrel.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

/// One row of an upgrade screen: a value with its bar.
struct StatsData {
    using Formatter = std::function<std::string(float)>;

    LocalizedString StatsName;
    float MinStatsSliderValue = 0;  ///< drawn as an empty bar
    float MaxStatsValue = 0;        ///< drawn as a full bar
    float StatsValue = 0;
    Formatter FormattedStatsValue;     ///< of the value
    Formatter RawFormattedStatsValue;  ///< of the difference to the next level
    bool IsMirrorable = false;         ///< an item of tier Dynamic compares with the mirror weapon
    bool InvertSlider = false;         ///< less draws a longer bar
    Ref<Picture> StatsSprite;
};

/// The values of one level of an item.
class Stats {
public:
    virtual ~Stats() = default;
    virtual std::vector<StatsData> GetData() const = 0;

    /// With up to three decimals, as the player's language writes them.
    static std::string FormatNumber(float value);
    /// In hundredths, x.5 to the even neighbour.
    static std::string FormatToPercentage(float value);
};

}  // namespace Zandrel
