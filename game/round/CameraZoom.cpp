#include "game/round/CameraZoom.h"

#include "game/round/GameSceneSettingsManager.h"

namespace Zandrel {

COMPONENT(CameraZoom);

void CameraZoom::OnCreated() {
    Singleton::OnCreated();
    ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &CameraZoom::ApplyGameSceneSettings);
}

void CameraZoom::ApplyGameSceneSettings(Ref<GameSceneSettings> settings) {
    cam->size = initialCameraSize = settings->CameraProjectionSize();
}

Tween CameraZoom::Zoom(float targetZoom, float duration) {
    return ChangeValue(cam, cam->size, targetZoom, duration, [this](float size) { cam->size = size; });
}

void CameraZoom::ShortZoom(float targetZoom, float duration) {
    Zoom(targetZoom, duration).Then(For(this, [this, duration] { ResetZoom(duration); }));
}

/// To the size of the layout that is in force by then.
void CameraZoom::ResetZoom(float duration) {
    Change(cam, duration, [this, from = cam->size](float share) { cam->size = Lerp(from, initialCameraSize, share); });
}

}  // namespace Zandrel
