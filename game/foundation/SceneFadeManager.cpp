#include "game/foundation/SceneFadeManager.h"

namespace Zandrel {

COMPONENT(SceneFadeManager);

Tween SceneFadeManager::Fade(float alpha) {
    Ref<Image> image = fadingImage;
    return activeTween = ChangeValue(image, image->colour.a, alpha, sceneFadeDuration / 2, [image](float a) {
                             image->colour.a = a;
                         }).InRealTime();
}

void SceneFadeManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) End();
}

bool SceneFadeManager::FadeToScene(int sceneBuildIndex) {
    if (std::exchange(currentlyFading.Get(), true)) return false;
    fadingImage->blocks = true;
    willFadeToScene.Raise(static_cast<Scenes>(sceneBuildIndex));
    Fade(1).Then(For(this, [this, sceneBuildIndex] {
        Fade(0).Then(For(this, [this] { End(); }));  // first, so that it uncovers also if there is no such scene
        engine::Scenes::Load(sceneBuildIndex);
    }));
    return true;
}

void SceneFadeManager::ReloadScene() { FadeToScene(engine::Scenes::ActiveIndex()); }

void SceneFadeManager::StopCurrentSceneFade() {
    if (!currentlyFading) return;
    activeTween.Kill();
    End();
}

void SceneFadeManager::End() {
    fadingImage->colour.a = 0;
    fadingImage->blocks = false;
    currentlyFading = false;
}

}  // namespace Zandrel
