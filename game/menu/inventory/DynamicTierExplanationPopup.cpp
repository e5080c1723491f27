#include "game/collection/DynamicTierManager.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/foundation/popups/UIPopup.h"
#include "game/menu/inventory/LevelableDisplay.h"

namespace Zandrel {

/// Which weapon the copycats copy now.
class DynamicTierExplanationPopup : public UIPopup {
protected:
    void OnStarted() override {
        Ref<WeaponData> weapon = DynamicTierManager::Instance()->MirrorWeapon();
        if (!weapon) return;
        dynamicMirrowWeaponImage->picture = weapon->PreviewImage();
        for (const MirrorIconStyle& style : mirrorIconStyles) {
            if (style.tierType == weapon->Tier()->TierType()) dynamicMirrorIconImage->picture = style.mirrorIcon;
        }
        Ref<WeaponLevelable> levels = weapon->GetWeaponLevelable();
        std::vector<StatsData> first = levels->GetStats(1).GetData(),
                               now = levels->GetStats(levels->GetCurrentLevel()).GetData();
        if (!first.empty()) previewStatsDisplay->Initialize(first.front(), now.front(), nullptr, statsStyle);
    }

private:
    struct MirrorIconStyle {
        TierData::Type tierType{};
        Ref<Picture> mirrorIcon;
        RECORD_FIELDS(MirrorIconStyle, tierType, mirrorIcon)
    };
    Ref<Image> dynamicMirrorIconImage, dynamicMirrowWeaponImage;
    Ref<StatsDisplay> previewStatsDisplay;
    StatsDisplay::StatsDisplayStyle statsStyle;
    std::vector<MirrorIconStyle> mirrorIconStyles;
    EDITOR_FIELDS(DynamicTierExplanationPopup, UIPopup, dynamicMirrorIconImage, dynamicMirrowWeaponImage,
                  previewStatsDisplay, statsStyle, mirrorIconStyles)
};
COMPONENT(DynamicTierExplanationPopup);

}  // namespace Zandrel
