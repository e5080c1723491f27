#pragma once

#include "engine/Controls.h"
#include "game/foundation/Scenes.h"

namespace Zandrel {

/// Covers every change of scene: darkens the screen, loads the scene, shows it. Nobody can press anything meanwhile.
class SceneFadeManager : public SingletonDDOL<SceneFadeManager> {
public:
    /// False, and nothing happens, while another fade runs.
    bool FadeToScene(Scenes scene) { return FadeToScene(static_cast<int>(scene)); }
    bool FadeToScene(int sceneBuildIndex);
    void ReloadScene();
    /// Uncovers at once. A scene that isn't loaded by then won't be.
    void StopCurrentSceneFade();

    static inline PerRun<bool> currentlyFading = false;
    static inline StaticEvent<Scenes> willFadeToScene;

protected:
    void OnCreated() override;

private:
    Tween Fade(float alpha);
    void End();

    float sceneFadeDuration = 0.4f;  // seconds, half of it to cover
    Ref<Image> fadingImage;
    EDITOR_FIELDS(SceneFadeManager, SingletonDDOL<SceneFadeManager>, sceneFadeDuration, fadingImage)

    Tween activeTween;
};

}  // namespace Zandrel
