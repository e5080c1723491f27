#include "game/round/Backdrops.h"

#include "game/round/GameSceneSettingsManager.h"

namespace Zandrel {

COMPONENT(ParallaxScroller);
COMPONENT(Monitor);
COMPONENT(UIMotion);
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
