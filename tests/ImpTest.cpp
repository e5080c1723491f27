#include <gtest/gtest.h>

#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;

namespace {

/// Does mischief in every hook, to others and to itself, and notes whether its own hooks still come as promised.
class Imp : public Component {
public:
    static inline int created = 0, disposed = 0;

protected:
    void OnCreated() override {
        created++;
        EXPECT_FALSE(std::exchange(isCreated, true));
        Act();
    }
    void OnActivated() override {
        EXPECT_TRUE(isCreated && !isDisposed);
        EXPECT_FALSE(std::exchange(isActive, true));
        Act();
    }
    void OnStarted() override { Act(); }
    void OnFrame() override {
        EXPECT_TRUE(isActive);
        Act();
    }
    void OnPhysicsStep() override { Act(); }
    void OnCollided(Collider&) override { Act(); }
    void OnDeactivated() override {
        EXPECT_TRUE(std::exchange(isActive, false));
        Act();
    }
    void OnDisposed() override {
        disposed++;
        EXPECT_TRUE(isCreated && !isActive);
        EXPECT_FALSE(std::exchange(isDisposed, true));
        Act();
    }

private:
    void Act() {
        constexpr int kDeepest = 6;
        std::vector<Ref<Imp>> all = World::FindAll<Imp>(true);
        if (all.empty() || depth >= kDeepest || !Random::Percent(30)) return;
        ++depth;
        Ref<Imp> one = Random::Percent(30) ? Ref<Imp>(this) : Random::Of(all), other = Random::Of(all);
        try {
            Do(Random::Int(0, 19), *one, one->object, other, all.size() < 50);
        } catch (const ProgramError&) {  // such as a parent below its own child
        }
        --depth;
    }
    void Do(int deed, Imp& imp, Ref<Object> object, Ref<Imp> other, bool hasRoom) {
        switch (deed) {
            case 0: return Destroy(object);
            case 1: return World::DestroyNow(object);
            case 2: return World::Destroy(Ref<Component>(&imp));
            case 3: return object->SetActive(!object->IsActive());
            case 4: return imp.SetEnabled(!imp.IsEnabled());
            case 5: return object->SetParent(other->object);
            case 6: return object->SetParent({}, Keep::Local);
            case 7: return object->SetSiblingIndex(1);
            case 8: return void(hasRoom ? World::Create("imp", object)->Add<Imp>() : nullptr);
            case 9: return void(hasRoom ? object->Add<Imp>() : nullptr);
            case 10: return void(hasRoom ? Instantiate(object, other->object) : nullptr);
            case 11: return void(imp.Wait());
            case 12: return void(After(&imp, 0.01f, [&imp] { imp.Act(); }));
            case 13: return void(Every(&imp, 0, 0.02f, [&imp] { imp.Act(); }));
            case 14: return void(MoveTo(object, {1, 2}, 0.03f).Then(For(&imp, [&imp] { imp.Act(); })));
            case 15: return KillTweens(object, true);
            case 16: return onMischief.Add(&imp, &Imp::Act);
            case 17: return onMischief.Remove(&imp, &Imp::Act);
            case 18: return onMischief.Raise();
            default: return object->Add<Collider>()->SetBox({1, 1}, CollisionGroup::Others);
        }
    }
    Routine Wait() {
        Act();
        co_await Until([this] {
            Act();
            return Random::Percent(30);
        });
        Act();
    }

    bool isCreated = false, isActive = false, isDisposed = false;
    static inline PerRun<int> depth = 0;
    static inline StaticEvent<> onMischief;
    EDITOR_FIELDS(Imp, Component)
};
COMPONENT(Imp);

}  // namespace

TEST(Imps, NothingThatIsDoneInAHookBreaksThePromisesOfTheOthers) {
    for (uint64_t seed = 1; seed <= 20 && !testing::Test::HasFailure(); seed++) {
        SCOPED_TRACE(seed);
        Imp::created = Imp::disposed = 0;
        {
            Host host;
            Random::Seed(seed);
            for (int frame = 0; frame < 300; frame++) {
                if (World::FindAll<Imp>(true).size() < 5) World::Create("imp")->Add<Imp>();
                host.Frame();
            }
        }
        EXPECT_EQ(Imp::created, Imp::disposed);
    }
}
