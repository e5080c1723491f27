#pragma once

#include "engine/Canvas.h"
#include "engine/Image.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Moves the picture inside the image beside it, so that it never ends.
class ParallaxScroller : public Component {
protected:
    void OnFrame() override { object->Find<Image>()->scroll += Vec2{x, y} * Clock::Delta(); }

private:
    float x = 0, y = 0;  // of the picture, a second
    EDITOR_FIELDS(ParallaxScroller, Component, x, y)
};

/// Makes an object of unit width a little wider than the picture.
class Monitor : public Component {
protected:
    void OnStarted() override;
    EDITOR_FIELDS(Monitor, Component)
};

/// Marks what moves on screens.
class UIMotion : public Component {
    EDITOR_FIELDS(UIMotion, Component)
};

/// Fits its canvas to the picture and then leaves it in the world, where it doesn't shake with the camera.
class CanvasRenderModeRefresher : public Component {
protected:
    void OnCreated() override;
    void OnStarted() override { Refresh(); }

private:
    void Refresh();
    Routine FitAndLeave();
    EDITOR_FIELDS(CanvasRenderModeRefresher, Component)
    Routine refreshing;
};

}  // namespace Zandrel
