#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "engine/Input.h"
#include "engine/Physics.h"
#include "engine/engine.h"
#include "game/foundation/InstancePool.h"
#include "tests/Host.h"

using namespace engine;

namespace {

/// The smallest game on the host: crates fly up on arcs, a finger takes them away, and they come again.
class Fountain : public Component {
public:
    int clicked = 0, fallen = 0;

protected:
    void OnStarted() override {
        Every(this, 0, 0.4f, [this] { Throw(); });
    }
    void OnFrame() override {
        for (const Input::Touch& touch : Input::Touches()) {
            if (touch.began) Click(Camera::Main()->ScreenToWorld(touch.place));
        }
        for (Ref<Body> crate : std::vector(flying)) {
            if (crate->object->Position().y < -7) TakeBack(crate), fallen++;
        }
    }

private:
    void Throw() {
        Ref<Body> crate = pool.Get();
        crate->object->SetPosition({Random::Float(-5, 5), -6});
        crate->object->SetActive(true);
        crate->SetVelocity({Random::Float(-1, 1), Random::Float(11, 14)});
        PunchScale(crate->object, {0.2f, 0.2f}, 0.3f);
        flying.push_back(crate);
    }
    void Click(Vec2 place) {
        for (Ref<Collider> hit : Physics::InCircle(place, 0.1f)) TakeBack(hit->GetBody()), clicked++;
    }
    void TakeBack(Ref<Body> crate) {
        KillTweens(crate->object, true);
        std::erase(flying, crate);
        pool.Release(crate);
    }

    Ref<Body> crate;
    std::vector<Ref<Body>> flying;
    Zandrel::InstancePool<Body> pool{[this] { return Instantiate(crate); },
                                     [](Ref<Body>) {},
                                     [](Ref<Body> idle) { idle->object->SetActive(false); },
                                     [](Ref<Body> surplus) { Destroy(surplus->object); },
                                     16,
                                     16,
                                     0};
    EDITOR_FIELDS(Fountain, Component, crate)
};
COMPONENT(Fountain);

struct FountainTest : FolderTest {
    FountainTest() {
        Write("scenes/index", R"({ "scenes": ["fountain"] })");
        Write("templates/crate",
              R"({ "active": false, "body": {}, "collider": { "size": [1, 1], "group": "Boxes" } })");
        Write("scenes/fountain", R"({ "objects": {
            "camera": { "camera": {} },
            "fountain": { "fountain": { "class": "Fountain", "crate": "templates/crate" } } } })");
    }
    static auto Alive() {
        return std::count_if(Handle::generations.begin(), Handle::generations.end(), [](auto g) { return g != 0; });
    }
    /// As good a player as there is: always on the uppermost crate.
    void PlayFor(int seconds) {
        for (int i = 0; i < seconds; i++) {
            Ref<Body> highest;
            for (Ref<Body> crate : World::FindAll<Body>()) {
                if (!highest || crate->object->Position().y > highest->object->Position().y) highest = crate;
            }
            if (highest) Input::FingerDown(1, Camera::Main()->WorldToScreen(highest->object->Position()));
            host.Frame();
            Input::FingerUp(1);
            host.Run(1 - 1 / 120.0);
        }
    }
};

TEST_F(FountainTest, TenMinutesOfPlayLeaveNothingBehind) {
    App::Restart();
    PlayFor(60);
    auto objects = Alive();
    auto slots = Handle::generations.size();
    PlayFor(540);
    EXPECT_LE(Alive(), objects + 4);  // one more crate in the air than before
    EXPECT_LE(Handle::generations.size(), slots + 16);
    Ref<Fountain> fountain = World::Find<Fountain>();
    EXPECT_GT(fountain->clicked, 400);
    EXPECT_NEAR(fountain->clicked + fountain->fallen, 1500, 10);
}

}  // namespace
