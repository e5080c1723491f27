// For runs without hands: "monkey 600 7", a careless player who for so many seconds touches whatever a finger can
// reach, plays the rounds that he gets into, and is interrupted. Another number makes another player. Each line that he
// prints can be played again.
#include <cmath>
#include <cstdio>
#include <random>

#include "engine/Canvas.h"
#include "engine/Pointer.h"
#include "engine/Renderer.h"
#include "engine/World.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/round/GameManager.h"
#include "game/round/Lesson.h"
#include "game/round/Playground.h"
#include "script/Script.h"

namespace Zandrel {
namespace {

class Monkey {
public:
    explicit Monkey(unsigned seed) : dice(seed) {}

    void Live(double seconds) {
        for (double end = Clock::SinceStart() + seconds; Clock::SinceStart() < end;) {
            bool canPlay = GameManager::IsPlaying() && Clock::TimeScale() > 0 && !Pointer::HoldsControl();
            if (canPlay && Chance(40)) {
                Lesson::TutorialActiveOrWillBeActive ? Learn() : Do("play " + OneOf({"3", "30", "300"}));
            } else if (Chance(8)) {
                BeInterrupted();
            } else {
                Touch();
            }
            Do("wait " + OneOf({"0.05", "0.5", "1", "4"}));
            LookAround();
        }
    }

private:
    /// What has to hold wherever he is.
    static void LookAround() {
        bool runs = GameManager::GameRunning || Playground::SandboxModePaused,
             isCovered = DisplayManager::Instance()->IsPopupShowing(), isOutside = false;
        for (const char* screen : {"advertisement", "dialog"})
            isOutside |= static_cast<bool>(World::PersistentTop()->FindChild(screen));
        if (runs && isCovered) throw std::runtime_error("a popup lies over the running game");
        if (Clock::TimeScale() == 0 && !isCovered && !isOutside) throw std::runtime_error("everything stands still");
    }
    bool Chance(unsigned percent) { return dice() % 100 < percent; }
    std::string OneOf(const std::vector<std::string>& all) { return all[dice() % all.size()]; }
    static void Do(const std::string& line) {
        std::puts(line.c_str());
        script::Do(line);
    }

    /// The lesson waits for one finger that aims and another that shoots.
    static void Learn() {
        for (const char* step :
             {"press 300 450", "wait 3", "press2 900 450", "wait 0.1", "release2", "play 30", "release"})
            Do(step);
    }

    void BeInterrupted() {
        switch (dice() % 4) {
            case 0: return Do("key Escape");
            case 1: return Do("focus off"), Do("wait 0.5"), Do("focus on");
            case 2: return Do("pause"), Do("wait 60"), Do("resume");
            default: return Do("size " + OneOf({"1280 720", "1024 768", "2400 1080"}));
        }
    }

    /// What he has touched least comes first.
    void Touch() {
        constexpr unsigned kImpatience = 8, kWhim = 16;
        unsigned least = std::numeric_limits<unsigned>::max();
        std::string chosen, place;
        for (Object* top : World::Tops()) {
            ForTree(*top, [&](Object& object) {
                if (!object.IsActive()) return false;
                std::optional<Vec2> pixel = PlaceOf(object);
                unsigned weight = pixel ? touched[object.Path()] * kImpatience + dice() % kWhim : least;
                if (weight >= least) return true;
                least = weight;
                chosen = object.Path();
                place = std::to_string(std::lround(pixel->x)) + " " +
                        std::to_string(std::lround(static_cast<float>(Renderer::Height()) - pixel->y));
                return true;
            });
        }
        if (chosen.empty()) return;
        touched[chosen]++;
        Do("tap " + place);
    }

    /// The middle of a control, if a finger reaches it.
    static std::optional<Vec2> PlaceOf(const Object& object) {
        Ref<Control> control = object.Find<Control>();
        Ref<Canvas> canvas = control ? Canvas::Of(object) : Ref<Canvas>();
        if (!canvas) return {};
        Vec2 pixel = canvas->LocalToPixel({}, object);
        Vec2 size{static_cast<float>(Renderer::Width()), static_cast<float>(Renderer::Height())};
        Ref<Object> hit = Bounds{{}, size}.Contains(pixel) ? Pointer::ObjectAt(pixel) : Ref<Object>();
        return hit && hit->FindInParents<Control>() == control ? std::optional(pixel) : std::nullopt;
    }

    std::mt19937 dice;
    std::map<std::string, unsigned> touched;
};

[[maybe_unused]] const bool added = [] {
    script::AddCommand("monkey", [](script::Words& words) {
        double seconds = words.Number();
        Monkey(static_cast<unsigned>(words.Number())).Live(seconds);
    });
    return true;
}();

}  // namespace
}  // namespace Zandrel
