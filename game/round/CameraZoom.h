#pragma once

#include "engine/Canvas.h"
#include "game/Zandrel.h"

namespace Zandrel {

class GameSceneSettings;

/// How much of the stall the camera shows: what the layout says, nearer for moments that matter.
class CameraZoom : public Singleton<CameraZoom> {
public:
    Tween Zoom(float targetZoom, float duration);
    void ShortZoom(float targetZoom, float duration);  ///< there and back, each as long
    void ResetZoom(float duration);
    float InitialCameraSize() const { return initialCameraSize; }
    /// The upper right corner of the stall, however near the camera has just gone; its middle is (0, 0).
    Vec2 Corner() const { return {initialCameraSize * cam->Aspect(), initialCameraSize}; }

protected:
    void OnCreated() override;

private:
    void ApplyGameSceneSettings(Ref<GameSceneSettings> settings);

    Ref<Camera> cam;
    EDITOR_FIELDS(CameraZoom, Singleton<CameraZoom>, cam)

    float initialCameraSize = 5;
};

}  // namespace Zandrel
