#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// A panel that slides in from the side or from above to its place, and out again. In real time.
class AnchorPosTweener : public Component {
public:
    /// Takes its present place as the one to slide to, and leaves it.
    virtual void Initialize();
    void MoveIn(Callback<> whenThere = {}) { MoveTo(true, whenThere); }
    void MoveOut(Callback<> whenGone = {}) { MoveTo(false, whenGone); }
    /// From the other side; one that has slid in already only leaves by it.
    void FlipStartPosX() { animationStartPosX = -animationStartPosX; }

protected:
    void StartFrom(float x);
    float animationStartPosX = 0;

private:
    void MoveTo(bool in, Callback<> completed);

    float animationRise = 0;  ///< how far above its place it starts
    float animationDuration = 0.2f;
    EDITOR_FIELDS(AnchorPosTweener, Component, animationStartPosX, animationRise, animationDuration)

    bool initialized = false;
    Vec2 targetPos;
    Tween activeTween;
};

/// The same from the other side.
class AnchorPosTweenerPlayground : public AnchorPosTweener {
public:
    void Initialize() override;
    EDITOR_FIELDS(AnchorPosTweenerPlayground, AnchorPosTweener)
};

}  // namespace Zandrel
