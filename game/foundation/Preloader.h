#pragma once

#include "engine/Controls.h"
#include "game/foundation/IPreloadable.h"
#include "game/foundation/Scenes.h"

namespace Zandrel {

/// Runs all start-up tasks side by side behind a loading bar, then fades to the first scene.
class Preloader : public Component, public IPreloadable {
public:
    /// Tasks register in their first hook; their order doesn't matter.
    static void AddLoadable(Ref<IPreloadable> task) { tasks->push_back(task); }
    /// Those that haven't been counted as finished.
    static const std::vector<Ref<IPreloadable>>& Preloadables() { return tasks; }
    /// Where a player who knows the tutorial goes.
    static inline PerRun<Scenes> SceneAfterLoadingFinished = Scenes::Menu;

    int CurrentPercentage() const { return RoundHalfToEven(percentageValue); }

    Routine InvokeLoadable() override { return MakeLoadingSliderLookCool(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.PreloadScene.Preloader"; }

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisposed() override;

private:
    Routine PreloadGame();
    Routine MakeLoadingSliderLookCool();
    void StartNewTasks();
    void CountOneFinishedTask();

    float preloadablesUpdateInterval = 0.05f;  // seconds
    float percentageIncreaseSpeed = 60;        // percent a second
    float minPercentageUntilTransition = 99;
    Ref<Label> percentageText, versionLabel;
    Ref<Slider> bar;
    EDITOR_FIELDS(Preloader, Component, preloadablesUpdateInterval, percentageIncreaseSpeed,
                  minPercentageUntilTransition, percentageText, versionLabel, bar)

    static inline PerRun<std::vector<Ref<IPreloadable>>> tasks;
    std::vector<Routine> works;  // of the tasks, in their order
    float percentageSteps = 0, maxPercentageValue = 0, percentageValue = 0;
    bool taskFinished = false;
};

}  // namespace Zandrel
