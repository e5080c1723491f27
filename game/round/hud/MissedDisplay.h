#pragma once

#include "engine/Image.h"
#include "game/Zandrel.h"

namespace Zandrel {

class Popup;

/// One life. It jumps in, and reddens when it is lost.
class MissedDisplayIndicator : public Component {
public:
    void PlayShake();

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    float entranceDelay = 0;  // seconds
    EDITOR_FIELDS(MissedDisplayIndicator, Component, entranceDelay)
    std::vector<Tween> running;
};

/// One mark for each life of the round.
class MissedDisplay : public Component {
protected:
    void OnCreated() override;
    void OnActivated() override { StartSetupRoutine(); }
    void OnDeactivated() override { RemoveIndicators(); }

private:
    void StartSetupRoutine();
    void SetUpIndicators(Component& host);
    void RemoveIndicators();
    void OnLiveRemoved();

    Ref<Object> indicatorReference, indicatorParent;
    EDITOR_FIELDS(MissedDisplay, Component, indicatorReference, indicatorParent)
    std::vector<Ref<Object>> indicators;
};

/// Passes on what the animation of a floating popup says.
class MissedPopupAnimator : public Component {
public:
    void Peak();
    void AnimationCompleted();

private:
    Ref<Popup> popup;
    EDITOR_FIELDS(MissedPopupAnimator, Component, popup)
    OPERATIONS(Peak, AnimationCompleted)
};

}  // namespace Zandrel
