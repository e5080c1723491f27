#include "game/foundation/Timer.h"
#include "game/startup/Preloader.h"
#include "services/Updates.h"

namespace Zandrel {

/// Asks whether there is a newer version, and offers it. The start goes on after a while in any case.
class AppUpdateChecker : public Component, public IPreloadable {
public:
    void InvokeLoadable() override {
        timer->onTimerExpired.Add(this, &AppUpdateChecker::Finish);
        timer->ResetTimer();
        timer->StartTimer(timeoutRequest);
        services::Updates::Check(For(this, [this](bool newerOneThere) {
            if (!newerOneThere) return Stop();
            services::Updates::Offer(appUpdatePromptTitleL.Value(), appUpdatePromptMessageL.Value(), For(this, [this] { Stop(); }));
        }));
    }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.PreloadScene.AppUpdateChecker"; }

protected:
    void OnCreated() override { Preloader::AddLoadable(this); }

private:
    void Stop() {
        timer->ResetTimer();
        Finish();
    }
    void Finish() { taskFinished = true; }

    float timeoutRequest = 10;  // seconds
    LocalizedString appUpdatePromptTitleL, appUpdatePromptMessageL;
    Ref<Timer> timer;
    EDITOR_FIELDS(AppUpdateChecker, Component, timeoutRequest, appUpdatePromptTitleL, appUpdatePromptMessageL, timer)
    bool taskFinished = false;
};
COMPONENT(AppUpdateChecker);

}  // namespace Zandrel
