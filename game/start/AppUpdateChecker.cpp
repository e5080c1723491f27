#include "game/foundation/Preloader.h"
#include "services/Updates.h"

namespace Zandrel {

/// Asks whether there is a newer version, and offers it. The start goes on after a while in any case.
class AppUpdateChecker : public Component, public IPreloadable {
public:
    Routine InvokeLoadable() override { return CheckForUpdate(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.PreloadScene.AppUpdateChecker"; }

protected:
    void OnCreated() override { Preloader::AddLoadable(this); }

private:
    Routine CheckForUpdate() {
        auto isAnswered = std::make_shared<bool>(false);
        auto end = [isAnswered] { *isAnswered = true; };
        services::Updates::Check(For(this, [this, end](bool newerOneThere) {
            if (!newerOneThere) return end();
            services::Updates::Offer(appUpdatePromptTitleL.Value(), appUpdatePromptMessageL.Value(), Always(end));
        }));
        co_await UntilOr([isAnswered] { return *isAnswered; }, timeoutRequest);
        taskFinished = true;
    }

    float timeoutRequest = 10;  // seconds
    LocalizedString appUpdatePromptTitleL, appUpdatePromptMessageL;
    EDITOR_FIELDS(AppUpdateChecker, Component, timeoutRequest, appUpdatePromptTitleL, appUpdatePromptMessageL)
    bool taskFinished = false;
};
COMPONENT(AppUpdateChecker);

}  // namespace Zandrel
