#include <fmt/format.h>

#include "game/foundation/Assistant.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/Timer.h"
#include "morvique/Localizers.h"

namespace Zandrel {

/// When loading takes long, the player is told to whom he can write; the letter says what hangs.
class StuckInLoadingScreenTextSwitcher : public Control {
public:
    static std::string FormatDuration(double seconds) {
        int whole = static_cast<int>(seconds);
        std::string rest = fmt::format("{}m {}s", whole / 60 % 60, whole % 60);
        return whole >= 3600 ? fmt::format("{}h {}", whole / 3600, rest) : rest;
    }

protected:
    void OnCreated() override { loadingScreenStartTime = Clock::SinceStart(); }
    void OnStarted() override {
        timer->onTimerExpired.Add(this, &StuckInLoadingScreenTextSwitcher::SwitchText);
        timer->StartTimer(switchTextAfter);
    }
    void OnPressed(Vec2) override {
        if (loadingText->PressedLink() == "email") OpenEmailDialog();
    }
    void OnAppPaused(bool pause) override {
        if (pause) {
            CLogger::Log("[StuckInLoadingScreenTextSwitcher]: pause detected");
            backgroundStartTime = Clock::SinceStart();
        } else if (backgroundStartTime >= 0) {
            timeInBackground += Clock::SinceStart() - std::exchange(backgroundStartTime, -1);
        }
    }

private:
    void SwitchText() {
        tipText->object->Parent()->SetActive(false);  // with its plate
        loadingTextLocalizer->SetLocalizedString(stuckInLoadingScreenStringL);
    }
    void OpenEmailDialog() const {
        std::string unfinished;
        for (Ref<IPreloadable> task : Preloader::Preloadables()) {
            if (task && !task->HasTaskFinished())
                unfinished += (unfinished.empty() ? "" : ", ") + task->PreloadableName();
        }
        Assistant::OpenMail(
            "Bug Report - Stuck in Loading screen",
            fmt::format("Hello, I'm stuck in the loading screen.\n\nStuck at percentage: {}\nTime in loading screen: "
                        "{}\nTime in background: {}\n"
                        "Unfinished loadables: {}\n\n{}\n\nPlease help me :(",
                        preloader->CurrentPercentage(), FormatDuration(Clock::SinceStart() - loadingScreenStartTime),
                        FormatDuration(timeInBackground), unfinished, Assistant::GetBugEmailInfo()));
    }

    float switchTextAfter = 15;  // seconds
    Ref<Preloader> preloader;
    Ref<Label> loadingText;
    Ref<UITextLocalizer> loadingTextLocalizer;
    LocalizedString stuckInLoadingScreenStringL{"loading.stuck"};
    Ref<Label> tipText;
    Ref<Timer> timer;
    EDITOR_FIELDS(StuckInLoadingScreenTextSwitcher, Control, switchTextAfter, preloader, loadingText,
                  loadingTextLocalizer, stuckInLoadingScreenStringL, tipText, timer)
    double loadingScreenStartTime = 0, backgroundStartTime = -1, timeInBackground = 0;
};
COMPONENT(StuckInLoadingScreenTextSwitcher);

/// One of many hints, another one each time.
class TipText : public Component {
protected:
    void OnStarted() override {
        if (!tipStringsL.empty()) tipTextLocalizer->SetLocalizedString(Random::Of(tipStringsL));
    }

private:
    Ref<UITextLocalizer> tipTextLocalizer;
    std::vector<LocalizedString> tipStringsL;
    EDITOR_FIELDS(TipText, Component, tipTextLocalizer, tipStringsL)
};
COMPONENT(TipText);

}  // namespace Zandrel
