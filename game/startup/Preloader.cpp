#include "game/startup/Preloader.h"

#include "engine/App.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/startup/Version.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(Preloader);

namespace {
constexpr float kFadeRetryDelay = 2;
}  // namespace

void Preloader::OnCreated() {
    AddLoadable(this);
    LanguageTextFixer::SetTextLanguageAware(versionLabel, kVersion);
}

void Preloader::OnStarted() {
    PreloadGame();
}
void Preloader::OnDisposed() {
    tasks->clear();
}
void Preloader::InvokeLoadable() {
    MakeLoadingSliderLookCool();
}

Routine Preloader::MakeLoadingSliderLookCool() {
    co_await NextFrame();
    taskFinished = true;
}

/// At most one each time, so that the bar climbs in steps.
bool Preloader::CountOneFinishedTask() {
    for (size_t i = 0; i < tasks->size(); i++) {
        if ((*tasks)[i] && !(*tasks)[i]->HasTaskFinished()) continue;
        tasks->erase(tasks->begin() + static_cast<std::ptrdiff_t>(i));
        maxPercentageValue += percentageSteps;
        return true;
    }
    return false;
}

Routine Preloader::PreloadGame() {
    for (size_t i = 0; i < tasks->size(); i++) (*tasks)[i]->InvokeLoadable();  // one may register another
    percentageSteps = 100.0f / static_cast<float>(tasks->size());
    while (!tasks->empty()) {
        CountOneFinishedTask();
        co_await Seconds(preloadablesUpdateInterval);
    }
    if (const std::string& wanted = App::GetOptions().scene; !wanted.empty()) {
        engine::Scenes::Load(wanted);
        co_return;
    }
    co_await Until([this] { return percentageValue >= minPercentageUntilTransition; });
    Scenes next = DataManager::LoadBool(DataManagerKeys::TUTORIAL_COMPLETED) ? SceneAfterLoadingFinished.Get()
                                                                             : Scenes::ClassicGameMode;
    if (SceneFadeManager::Instance()->FadeToScene(next)) co_return;
    co_await Seconds(kFadeRetryDelay);
    SceneFadeManager::Instance()->FadeToScene(next);
}

void Preloader::OnFrame() {
    percentageValue = std::clamp(percentageValue + percentageIncreaseSpeed * Clock::Delta(), 0.0f, maxPercentageValue);
    LanguageTextFixer::SetTextLanguageAware(percentageText, std::to_string(CurrentPercentage()) + "%");
}

}  // namespace Zandrel
