#include "engine/Canvas.h"
#include "engine/Image.h"
#include "game/Zandrel.h"
#include "game/round/GameSceneSettingsManager.h"

namespace Zandrel {

/// Moves the picture inside the image beside it, so that it never ends.
class ParallaxScroller : public Component {
protected:
    void OnFrame() override { object->Find<Image>()->scroll += Vec2{x, y} * Clock::Delta(); }

private:
    float x = 0, y = 0;  // of the picture, a second
    EDITOR_FIELDS(ParallaxScroller, Component, x, y)
};
COMPONENT(ParallaxScroller);

/// Makes an object of unit width a little wider than the picture.
class Monitor : public Component {
protected:
    void OnStarted() override;
    EDITOR_FIELDS(Monitor, Component)
};
COMPONENT(Monitor);

/// Marks what moves on screens.
class UIMotion : public Component {
    EDITOR_FIELDS(UIMotion, Component)
};
COMPONENT(UIMotion);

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
COMPONENT(CanvasRenderModeRefresher);

void Monitor::OnStarted() {
    constexpr float kWider = 1.3f;
    Ref<Camera> camera = Camera::Main();
    object->SetScale(Vec2{2 * camera->size * camera->Aspect() * kWider, object->Scale().y});
}

void CanvasRenderModeRefresher::OnCreated() {
    object->Find<Canvas>()->SetOn(Canvas::On::camera);
    GameSceneSettingsManager::onNewGameSceneSettings.Add(For(this, [this](Ref<GameSceneSettings>) { Refresh(); }));
}

void CanvasRenderModeRefresher::Refresh() {
    refreshing.Stop();
    refreshing = FitAndLeave();
}

Routine CanvasRenderModeRefresher::FitAndLeave() {
    object->Find<Canvas>()->SetOn(Canvas::On::camera);
    co_await NextFrame();
    object->Find<Canvas>()->SetOn(Canvas::On::world);
}

}  // namespace Zandrel
