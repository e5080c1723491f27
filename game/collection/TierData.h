#pragma once

#include "engine/Picture.h"
#include "game/Zandrel.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

/// How rare an item is, and how the screens show that.
class TierData : public Asset {
public:
    /// Dynamic has no values of its own: it takes those of the mirror weapon.
    enum class Type { Common, Rare, Epic, Legendary, Dynamic, Mythic, Limited };

    Type TierType() const { return tier; }
    Colour Color() const { return color; }
    Colour HighlightColor() const { return highlightColor; }
    LocalizedString TierLocalized() const { return tierLocalized; }
    int SortOrder() const { return sortOrder; }
    Ref<Picture> TierBackground() const { return tierBackground; }
    Ref<Picture> Curtain() const { return curtain; }
    Ref<Picture> PreviewImageContainer() const { return previewImageContainer; }
    Ref<Picture> LevelLabelContainer() const { return levelLabelContainer; }
    Ref<Picture> OverviewElementBackground() const { return overviewElementBackground; }

private:
    Type tier = Type::Common;
    Colour color, highlightColor;
    LocalizedString tierLocalized;
    int sortOrder = 0;
    Ref<Picture> curtain, tierBackground, previewImageContainer, levelLabelContainer, overviewElementBackground;
    EDITOR_FIELDS(TierData, Asset, tier, color, highlightColor, tierLocalized, sortOrder, curtain, tierBackground,
                  previewImageContainer, levelLabelContainer, overviewElementBackground)
};
ENUM_NAMES(TierData::Type, Common, Rare, Epic, Legendary, Dynamic, Mythic, Limited)

}  // namespace Zandrel
