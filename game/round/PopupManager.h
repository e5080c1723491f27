#pragma once

#include "game/foundation/InstancePool.h"
#include "game/round/Popup.h"
#include "game/round/PopupData.h"

namespace Zandrel {

class GameSceneSettings;

/// Shows what floats up in a round, and decides which of a box's popups is shown.
class PopupManager : public Singleton<PopupManager> {
public:
    /// At a place of the world, lifted if that is too low to be read.
    Ref<Popup> CreatePopup(Ref<Popup> popup, Vec2 position);
    Ref<Popup> CreatePopup(const PopupData& data);
    /// Null for an empty list.
    PopupData* GetMostImportantPopup(std::vector<PopupData>& all) const;

    /// Hidden ones go on and may be shown again.
    void SetIngamePopupsEnabled(bool on);
    bool IngamePopupsEnabled() const { return ingamePopupsEnabled; }

protected:
    void OnStarted() override;

private:
    struct PopupTypeData {
        PopupType type{};
        Ref<Popup> template_;
        Ref<Sound> sound;
        float overrideFontSize = 0;  ///< 0: the label's own
        RECORD_FIELDS(PopupTypeData, type, template_, sound, overrideFontSize)
    };
    using Pool = InstancePool<Popup>;

    void ApplyGameSceneSettings(Ref<GameSceneSettings> settings);
    const PopupTypeData* GetPopupData(PopupType type) const;
    int Importance(PopupType type) const;
    std::shared_ptr<Pool> GetOrCreatePool(Ref<Popup> popup);
    void ReleasePopup(Ref<Popup> popup, Ref<Popup> instance);
    static void SetPopupVisibility(Ref<Popup> popup, bool visible);

    std::vector<PopupTypeData> popupData;
    std::vector<PopupType> popupOrder;  // a later one is more important
    EDITOR_FIELDS(PopupManager, Singleton<PopupManager>, popupData, popupOrder)

    float popupLowerBoundary = 0;
    std::unordered_map<Ref<Popup>, std::shared_ptr<Pool>> pools;  // by template
    std::vector<Ref<Popup>> activePopups;
    bool ingamePopupsEnabled = true;
};

}  // namespace Zandrel
