#include "services/Ads.h"

#include <map>

#include "engine/Canvas.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Controls.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "services/Answers.h"
#include "services/Preferences.h"

namespace services {

using namespace engine;

namespace {

PerRun<std::map<Ads::Kind, bool>> loaded;

Ads::Error ErrorOf(const std::string& answer) {
    constexpr int kNetwork = 2, kOther = 0;
    if (answer == "ok") return {};
    return {answer, answer.find("network") == std::string::npos ? kOther : kNetwork};
}

/// One advertisement on the screen. The game below it stands still.
class Advertisement : public Component {
public:
    Ads::Kind kind{};
    Ads::Show callbacks;

protected:
    void OnStarted() override {
        timeScale = Clock::TimeScale();
        Clock::SetTimeScale(0);
        began = Clock::RealNow();
        for (const char* name : {"close", "leave"}) {
            if (Ref<Object> button = Below(name)) button->Find<Button>()->onClick.Add(For(this, [this] { End(); }));
        }
        if (Ref<Object> reward = Below("reward")) reward->SetActive(kind == Ads::Kind::Rewarded);
        callbacks.opened();
    }
    void OnFrame() override {
        constexpr double kSeconds = 5;
        double left = kSeconds - (Clock::RealNow() - began);
        if (Ref<Object> seconds = Below("seconds"))
            seconds->Find<Label>()->SetText(std::to_string(std::max(0, static_cast<int>(std::ceil(left)))));
        if (left > 0 || complete) return;
        complete = true;
        for (const char* name : {"ring", "reward"}) Below(name)->SetActive(false);
        Below("close")->SetActive(true);
        if (kind != Ads::Kind::Rewarded) return;
        Answers::Tell("ad-reward", "ok", [rewarded = callbacks.rewarded](const std::string& answer) {
            if (answer == "ok") rewarded();
        });
    }

private:
    Ref<Object> Below(const std::string& name) const {
        Ref<Object> found;
        ForTree(*object, [&](Object& each) {
            if (each.Name() == name) found = &each;
            return !found;
        });
        return found;
    }
    void End() {
        if (object->IsBeingDestroyed()) return;  // a second finger
        Clock::SetTimeScale(timeScale);
        World::Destroy(Ref<Object>(object));
        Answers::Tell("ad-close", "ok",
                      [ended = callbacks.ended](const std::string& answer) { ended(ErrorOf(answer)); });
    }

    EDITOR_FIELDS(Advertisement, Component)
    double began = 0;
    float timeScale = 1;
    bool complete = false;
};
COMPONENT(Advertisement);

void Open(Ads::Kind kind, const Ads::Show& callbacks) {
    constexpr int kOrder = 1000;
    static const std::vector<std::string> all{"templates/screens/advert-ducks", "templates/screens/advert-floss",
                                              "templates/screens/advert-wheel"};
    Ref<Object> screen = World::Create("advertisement", World::PersistentTop());
    screen->SetRectangle({});
    Ref<Canvas> canvas = screen->Add<Canvas>();
    canvas->order = kOrder;
    World::Instantiate(Content::Template(Random::Of(all)), screen);
    Ref<Advertisement> shown = screen->Add<Advertisement>();
    shown->kind = kind;
    shown->callbacks = callbacks;
}

}  // namespace

void Ads::Start(Callback<const std::string&> started) {
    Answers::Tell("ads", "ok", [started](const std::string& answer) { started(Answers::Error(answer)); });
}

void Ads::SetDataUse(bool allowed) {
    Preferences::Set("ads-use-data", allowed ? "yes" : "no");
}

bool Ads::IsLoaded(Kind kind) {
    return (*loaded)[kind];
}

void Ads::Load(Kind kind, Callback<const Error&> answered) {
    Answers::Tell("ad-load", "ok", [kind, answered](const std::string& answer) {
        (*loaded)[kind] = answer == "ok";
        answered(ErrorOf(answer));
    });
}

void Ads::ShowLoaded(Kind kind, Show callbacks) {
    (*loaded)[kind] = false;
    auto isOpen = std::make_shared<bool>(false);
    Answers::Tell("ad-show", "ok", [kind, callbacks, isOpen](const std::string& answer) {
        if (answer != "ok") return callbacks.ended(ErrorOf(answer));
        if (!std::exchange(*isOpen, true)) Open(kind, callbacks);
    });
}

}  // namespace services
