#pragma once

#include "game/foundation/popups/UIPopup.h"
#include "game/round/GameManager.h"

namespace Zandrel {

/// Asks on which side the player wants to stand. Its buttons work once it has grown.
class OrientationSetupPopup : public UIPopup {
public:
    bool ShowAdditionalOverlays() const override { return false; }
    bool PlaceInsideSafearea() const override { return true; }

private:
    void OnAnimationCompleted() { clickable = true; }
    void Left() { Choose(GameManager::Orientation::Left); }
    void Right() { Choose(GameManager::Orientation::Right); }
    void Choose(GameManager::Orientation side);
    EDITOR_FIELDS(OrientationSetupPopup, UIPopup)
    OPERATIONS(OnAnimationCompleted, Left, Right)
    bool clickable = false;
};

}  // namespace Zandrel
