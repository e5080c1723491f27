#include "services/Ads.h"

#include <map>

#include "engine/Canvas.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Controls.h"
#include "engine/MainThread.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "services/Answers.h"
#include "services/Preferences.h"

namespace services {

using namespace engine;

namespace {

PerRun<std::map<Ads::Kind, bool>> loaded;

/// An answer that comes later, or, for "never", not at all.
void Answer(const std::string& answer, const std::function<void(const Ads::Error&)>& tell) {
    constexpr int kNetwork = 2, kOther = 0;
    if (answer == "never") return;
    Ads::Error error;
    if (answer != "ok") error = {answer, answer.find("network") == std::string::npos ? kOther : kNetwork};
    MainThread::Post([error, tell] { tell(error); });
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
        if (Ref<Object> seconds = Below("seconds")) seconds->Find<Label>()->SetText(std::to_string(std::max(0, static_cast<int>(std::ceil(left)))));
        if (left > 0 || complete) return;
        complete = true;
        if (Ref<Object> ring = Below("ring")) ring->SetActive(false);
        Below("close")->SetActive(true);
        if (kind == Ads::Kind::Rewarded && Answers::Get("ad-reward", "ok") == "ok") callbacks.rewarded();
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
        Clock::SetTimeScale(timeScale);
        World::Destroy(Ref<Object>(object));
        callbacks.ended({});
    }

    EDITOR_FIELDS(Advertisement, Component)
    double began = 0;
    float timeScale = 1;
    bool complete = false;
};
COMPONENT(Advertisement);

}  // namespace

void Ads::Start(Callback<const std::string&> started) {
    Answer(Answers::Get("ads", "ok"), [started](const Error& error) { started(error.message); });
}

void Ads::SetDataUse(bool allowed) { Preferences::Set("ads-use-data", allowed ? "yes" : "no"); }

bool Ads::IsLoaded(Kind kind) { return (*loaded)[kind]; }

void Ads::Load(Kind kind, Callback<const Error&> answered) {
    Answer(Answers::Get("ad-load", "ok"), [kind, answered](const Error& error) {
        (*loaded)[kind] = !error;
        answered(error);
    });
}

void Ads::ShowLoaded(Kind kind, Show callbacks) {
    constexpr int kOrder = 1000;
    static const std::vector<std::string> all{"templates/screens/advert-ducks", "templates/screens/advert-floss", "templates/screens/advert-wheel"};
    (*loaded)[kind] = false;
    std::string answer = Answers::Get("ad-show", "ok");
    if (answer != "ok") return Answer(answer, [callbacks](const Error& error) { callbacks.ended(error); });
    Ref<Object> screen = World::Create("advertisement", World::PersistentTop());
    screen->SetRectangle({});
    Ref<Canvas> canvas = screen->Add<Canvas>();
    canvas->order = kOrder;
    World::Instantiate(Content::Template(Random::Of(all)), screen);
    Ref<Advertisement> shown = screen->Add<Advertisement>();
    shown->kind = kind;
    shown->callbacks = std::move(callbacks);
}

}  // namespace services
