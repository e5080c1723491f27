#include "game/foundation/Preloader.h"

#include "engine/App.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/Version.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(Preloader);

namespace {
constexpr float kFadeRetryDelay = 2;
}  // namespace

void Preloader::OnCreated() { AddLoadable(this); }

void Preloader::OnStarted() { PreloadGame(); }
void Preloader::OnDisposed() { tasks->clear(); }

Routine Preloader::MakeLoadingSliderLookCool() {
    co_await NextFrame();
    taskFinished = true;
}

/// Also those that have registered since. One that throws doesn't keep the others from starting.
void Preloader::StartNewTasks() {
    while (works.size() < tasks->size()) {
        works.emplace_back();
        Callback<>(For(this, [this] { works.back() = tasks->at(works.size() - 1)->InvokeLoadable(); }))();
    }
}

/// At most one each time, so that the bar climbs in steps.
void Preloader::CountOneFinishedTask() {
    for (size_t i = 0; i < tasks->size(); i++) {
        Ref<IPreloadable> task = (*tasks)[i];
        bool isOpen = task && !task->HasTaskFinished();
        if (isOpen && works[i].IsRunning()) continue;
        tasks->erase(tasks->begin() + static_cast<std::ptrdiff_t>(i));
        works.erase(works.begin() + static_cast<std::ptrdiff_t>(i));
        maxPercentageValue += percentageSteps;
        if (!isOpen) return;
        Log::Warning("The game starts without " + task->PreloadableName());
        return Callback<>(Always([task] { task->OnTaskFailed(); }))();
    }
}

Routine Preloader::PreloadGame() {
    StartNewTasks();  // one of them has chosen the language now
    Write(versionLabel, LocalizedString("loading.version").Value() + " " + kVersion);
    percentageSteps = 100.0f / static_cast<float>(tasks->size());
    while (!tasks->empty()) {
        CountOneFinishedTask();
        co_await Seconds(preloadablesUpdateInterval);
        StartNewTasks();
    }
    if (const std::string& wanted = App::GetOptions().scene; !wanted.empty()) {
        engine::Scenes::Load(wanted);
        co_return;
    }
    co_await Until([this] { return percentageValue >= minPercentageUntilTransition; });
    bool isNew = !DataManager::LoadBool(DataManagerKeys::TUTORIAL_COMPLETED);
    Scenes next = isNew ? Scenes::ClassicGameMode : SceneAfterLoadingFinished.Get();
    while (!SceneFadeManager::Instance()->FadeToScene(next)) co_await Seconds(kFadeRetryDelay);
}

void Preloader::OnFrame() {
    percentageValue = std::clamp(percentageValue + percentageIncreaseSpeed * Clock::Delta(), 0.0f, maxPercentageValue);
    Write(percentageText, std::to_string(CurrentPercentage()) + "%");
    if (bar) bar->SetValueSilently(percentageValue);
}

}  // namespace Zandrel
