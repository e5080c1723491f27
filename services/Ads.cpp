#include "services/Ads.h"

#include <map>

#include "engine/Canvas.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Controls.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "services/Answers.h"
#include "services/GameTime.h"
#include "services/Preferences.h"

namespace services {

using namespace engine;

namespace {

PerRun<std::map<Ads::Kind, std::string>> loaded;  // by their response ids
PerRun<int> responses = 0;

Ads::Error ErrorOf(const std::string& answer) {
    constexpr int kNetwork = 2, kOther = 0;
    if (answer == "ok") return {};
    return {answer, answer.find("network") == std::string::npos ? kOther : kNetwork};
}

/// One request to show an advertisement, from the question to its end. The game below it stands still. Whatever the
/// network does or forgets, the game hears of the end once.
class Advertisement : public Component {
public:
    Ads::Kind kind{};

    void Begin(Ads::Kind wanted, const Ads::Show& told) {
        kind = wanted;
        callbacks = told;
        veil = object->Add<Image>();
        veil->colour.a = 0;
        veil->blocks = true;
        Ask("ad-show", [this](const std::string& answer) { answer == "ok" ? Open() : End(ErrorOf(answer)); });
    }

protected:
    void OnFrame() override {
        if (screen) Count();
    }

private:
    void Ask(const std::string& question, std::function<void(const std::string&)> then) {
        constexpr double kPatience = 5;
        Answers::TellOnce(question, "ok", kPatience, Callback<const std::string&>(For(this, std::move(then))));
    }
    void Open() {
        static const std::vector<std::string> all{"templates/screens/advert-ducks", "templates/screens/advert-floss",
                                                  "templates/screens/advert-wheel"};
        veil->blocks = false;
        GameTime::Hold();
        openedAt = Clock::RealNow();
        screen = World::Instantiate(Content::Template(Random::Of(all)), Ref<Object>(object));
        for (const char* name : {"close", "leave"})
            Below(name)->Find<Button>()->onClick.Add(this, &Advertisement::Close);
        Below("reward")->SetActive(kind == Ads::Kind::Rewarded);
        callbacks.opened();
    }
    void Count() {
        constexpr double kSeconds = 5;
        double left = kSeconds - (Clock::RealNow() - openedAt);
        Below("seconds")->Find<Label>()->SetText(std::to_string(std::max(0, static_cast<int>(std::ceil(left)))));
        if (left > 0 || std::exchange(isComplete, true)) return;
        for (const char* name : {"ring", "reward"}) Below(name)->SetActive(false);
        Below("close")->SetActive(true);
        if (kind != Ads::Kind::Rewarded) return;
        Answers::Tell("ad-reward", "ok", [rewarded = callbacks.rewarded](const std::string& answer) {
            if (answer == "ok") rewarded();
        });
    }
    void Close() {
        GameTime::Release();
        World::Destroy(std::exchange(screen, {}));
        Ask("ad-close",
            [this](const std::string& answer) { End(answer == Answers::kTimedOut ? Ads::Error() : ErrorOf(answer)); });
    }
    void End(const Ads::Error& error) {
        World::Destroy(Ref<Object>(object));
        callbacks.ended(error);
    }
    Ref<Object> Below(const std::string& name) const {
        Ref<Object> found;
        ForTree(*screen, [&](Object& each) {
            if (each.Name() == name) found = &each;
            return !found;
        });
        return found;
    }

    EDITOR_FIELDS(Advertisement, Component)
    Ads::Show callbacks;
    Ref<Image> veil;
    Ref<Object> screen;
    double openedAt = 0;
    bool isComplete = false;
};
COMPONENT(Advertisement);

}  // namespace

void Ads::Start(Callback<const std::string&> started) {
    Answers::Tell("ads", "ok", [started](const std::string& answer) { started(Answers::Error(answer)); });
}

void Ads::SetDataUse(bool allowed) { Preferences::Set("ads-use-data", allowed ? "yes" : "no"); }

bool Ads::IsLoaded(Kind kind) { return !ResponseId(kind).empty(); }
std::string Ads::ResponseId(Kind kind) { return (*loaded)[kind]; }

bool Ads::IsShowing(Kind kind) {
    return std::ranges::any_of(World::FindAll<Advertisement>(), [kind](auto each) { return each->kind == kind; });
}

void Ads::Load(Kind kind, Callback<const Error&> answered) {
    constexpr double kPatience = 30;
    Answers::TellOnce("ad-load", "ok", kPatience, [kind, answered](const std::string& answer) {
        ++responses;
        (*loaded)[kind] = answer == "ok" ? "fair-" + std::to_string(responses) : "";
        answered(ErrorOf(answer));
    });
}

void Ads::ShowLoaded(Kind kind, Show callbacks) {
    constexpr int kOrder = 1000;
    (*loaded)[kind].clear();
    Ref<Object> place = World::Create("advertisement", World::PersistentTop());
    place->SetRectangle({});
    place->Add<Canvas>()->order = kOrder;
    place->Add<Advertisement>()->Begin(kind, callbacks);
}

}  // namespace services
