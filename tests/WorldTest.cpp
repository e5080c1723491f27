#include <gtest/gtest.h>

#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;

namespace {

std::string story;
std::string Told() { return std::exchange(story, ""); }

/// Writes down which hooks it gets, and does more in one of them if told to.
class Teller : public Component {
public:
    std::string name;
    Ref<Object> friendOfMine;
    std::function<void()> inCreated, inFrame, inDisposed;

protected:
    void OnCreated() override { Tell("+", inCreated); }
    void OnActivated() override { Tell("on"); }
    void OnStarted() override { Tell("!"); }
    void OnFrame() override { Tell("~", inFrame); }
    void OnDeactivated() override { Tell("off"); }
    void OnDisposed() override { Tell("-", inDisposed); }

private:
    void Tell(const char* hook, const std::function<void()>& more = {}) {
        story += (story.empty() ? "" : " ") + object->Name() + hook;
        if (more) more();
    }
    EDITOR_FIELDS(Teller, Component, name, friendOfMine)
};
COMPONENT(Teller);

Ref<Teller> MakeTeller(const std::string& name, Ref<Object> parent = {}, bool active = true) {
    Ref<Object> object = World::Create(name, parent);
    object->SetActive(active);
    return object->Add<Teller>();
}

struct WorldTest : testing::Test {
    Host host;
    WorldTest() { Told(); }
};

TEST_F(WorldTest, InstantiatingCreatesParentsFirstAndStartsLater) {
    Ref<Object> original = MakeTeller("a")->object;
    MakeTeller("b", original);
    MakeTeller("c", original, false);
    original->SetActive(false);
    Told();

    Ref<Object> copy = Instantiate(original);
    EXPECT_EQ(Told(), "");
    copy->SetActive(true);
    EXPECT_EQ(Told(), "a+ aon b+ bon");
    copy->FindChild("c")->SetActive(true);
    EXPECT_EQ(Told(), "c+ con");
    host.Frame();
    EXPECT_EQ(Told(), "a! b! c! a~ b~ c~");
}

TEST_F(WorldTest, ReferencesInsideACopyPointIntoTheCopy) {
    Ref<Teller> teller = MakeTeller("a");
    Ref<Object> inside = World::Create("inside", teller->object);
    Ref<Object> outside = World::Create("outside");
    teller->friendOfMine = inside;
    EXPECT_EQ(Instantiate(teller)->friendOfMine->Parent()->Name(), "a");
    EXPECT_NE(Instantiate(teller)->friendOfMine, inside);
    teller->friendOfMine = outside;
    EXPECT_EQ(Instantiate(teller)->friendOfMine, outside);
}

TEST_F(WorldTest, ActivationFollowsParentsAndTheComponentsOwnSwitch) {
    Ref<Teller> a = MakeTeller("a");
    Ref<Teller> b = MakeTeller("b", a->object);
    host.Frame();
    Told();
    a->object->SetActive(false);
    b->SetEnabled(false);
    a->object->SetActive(true);
    EXPECT_EQ(Told(), "aoff boff aon");
    b->SetEnabled(true);
    EXPECT_EQ(Told(), "bon");
}

TEST_F(WorldTest, WhatIsDisabledBeforeItsStartNeverStartsButIsDisposed) {
    Ref<Teller> a = MakeTeller("a");
    a->SetEnabled(false);
    Told();
    host.Frame();
    EXPECT_EQ(Told(), "");
    Destroy(a->object);
    host.Frame();
    EXPECT_EQ(Told(), "a-");
}

TEST_F(WorldTest, DestroyingTakesEffectAtTheEndOfTheFrame) {
    Ref<Teller> a = MakeTeller("a");
    Ref<Teller> b = MakeTeller("b", a->object);
    host.Frame();
    Told();
    Ref<Teller> copyOfRef = b;
    a->inFrame = [&] {
        Destroy(a->object);
        Destroy(a->object);
        EXPECT_TRUE(a);
        EXPECT_FALSE(World::Find<Teller>());
    };
    b->inDisposed = [&] { EXPECT_TRUE(b == copyOfRef && b); };
    host.Frame();
    EXPECT_EQ(Told(), "a~ b~ aoff boff a- b-");
    EXPECT_FALSE(a || b);
    EXPECT_EQ(b, copyOfRef);
    EXPECT_THROW(b->SetEnabled(false), ProgramError);
}

TEST_F(WorldTest, WhatIsDestroyedBeforeItsStartNeverStarts) {
    Destroy(MakeTeller("a")->object);
    Told();
    host.Frame();
    EXPECT_EQ(Told(), "aoff a-");
}

TEST_F(WorldTest, DestroyNowLeavesTheParentAtOnce) {
    Ref<Object> parent = World::Create("parent");
    Ref<Object> child = World::Create("child", parent);
    World::DestroyNow(child);
    EXPECT_EQ(parent->ChildCount(), 0);
    EXPECT_TRUE(child);
    host.Frame();
    EXPECT_FALSE(child);
}

TEST_F(WorldTest, TheFrameSurvivesChangesWhileItRuns) {
    Ref<Teller> a = MakeTeller("a"), b = MakeTeller("b"), c = MakeTeller("c");
    b->object->SetActive(false);
    host.Frame();
    Told();
    bool done = false;
    a->inFrame = [&] {
        if (std::exchange(done, true)) return;
        b->object->SetActive(true);
        c->object->SetActive(false);
        MakeTeller("d");
    };
    host.Frame();
    EXPECT_EQ(Told(), "a~ bon coff d+ don b! d!");
    host.Frame();
    EXPECT_EQ(Told(), "a~ b~ d~");
}

TEST_F(WorldTest, AnExceptionDoesntStopTheOthers) {
    MakeTeller("a")->inFrame = [] { throw std::runtime_error("on purpose"); };
    MakeTeller("b");
    host.Frame();
    EXPECT_EQ(Told(), "a+ aon b+ bon a! b! a~ b~");
}

TEST_F(WorldTest, ClearingAlsoDisposesWhatIsCreatedMeanwhile) {
    Ref<Teller> late;
    MakeTeller("a")->inDisposed = [&] { late = MakeTeller("late"); };
    Told();
    World::Clear();
    EXPECT_EQ(Told(), "aoff a-");
    EXPECT_FALSE(late);
}

TEST_F(WorldTest, MirroredParentsKeepBarrelAndShotOnOneLine) {
    Ref<Object> weapon = World::Create("weapon");
    weapon->SetScale(Vec2{1, -1});
    weapon->SetLocalAngle(-180);
    Ref<Object> barrel = World::Create("barrel", weapon);
    for (float angle : {0.0f, 30.0f, 135.0f, -90.0f}) {
        barrel->SetAngle(angle);
        EXPECT_NEAR(AngleBetween(barrel->Angle(), angle), 0, 1e-3);
        EXPECT_NEAR(barrel->Right().x, std::cos(angle * kRadians), 1e-5);
        EXPECT_NEAR(barrel->Right().y, std::sin(angle * kRadians), 1e-5);
    }
    barrel->SetPosition({3, 4});
    EXPECT_NEAR((barrel->Position() - Vec2{3, 4}).Length(), 0, 1e-5);
}

TEST_F(WorldTest, ReparentingKeepsThePlaceInTheWorldOrTheLocalOne) {
    Ref<Object> parent = World::Create("parent");
    parent->SetPosition({5, 1});
    parent->SetLocalAngle(90);
    parent->SetScale(2);
    Ref<Object> child = World::Create("child");
    child->SetPosition({1, 1});
    child->SetParent(parent);
    EXPECT_NEAR((child->Position() - Vec2{1, 1}).Length(), 0, 1e-5);
    EXPECT_NEAR(child->ToWorld().x.Length(), 1, 1e-5);
    Vec2 local = child->LocalPosition();
    child->SetParent({}, Keep::Local);
    EXPECT_EQ(child->LocalPosition(), local);
}

TEST_F(WorldTest, AChildThatLeavesWhileItIsCreatedTakesNobodyWithIt) {
    auto* scene = new Object("scene");
    Ref<Teller> tellers[3];
    for (int i = 0; i < 3; i++) {
        tellers[i] = MakeTeller(std::string(1, static_cast<char>(97 + i)), {}, false);
        tellers[i]->object->SetParent(scene);
        tellers[i]->object->SetActive(true);
    }
    tellers[1]->inCreated = [&] { tellers[1]->object->MakePersistent(); };
    Told();
    World::Enter(scene, {&Teller::StaticClass()});
    EXPECT_EQ(Told(), "a+ aon b+ bon c+ con");
    World::Leave(scene);
    EXPECT_EQ(Told(), "aoff coff a- c-");
    EXPECT_TRUE(tellers[1]);
}

// --- events

class Listener : public Component {
public:
    void Hear(int number) { story += object->Name() + std::to_string(number) + " "; }
    void HearAndLeave(int number) {
        Hear(number);
        event->Remove(this, &Listener::HearAndLeave);
        event->Remove(other.Get(), &Listener::Hear);
        event->Add(this, &Listener::Hear);
    }
    Event<int>* event = nullptr;
    Ref<Listener> other;
    EDITOR_FIELDS(Listener, Component)
};
COMPONENT(Listener);

TEST_F(WorldTest, ARaiseCallsThoseWhoWereSubscribedWhenItBegan) {
    Event<int> event;
    Ref<Listener> a = World::Create("a")->Add<Listener>(), b = World::Create("b")->Add<Listener>();
    a->event = &event;
    a->other = b;
    event.Add(a, &Listener::HearAndLeave);
    event.Add(b, &Listener::Hear);
    event.Add(b, &Listener::Hear);
    event.Raise(1);
    EXPECT_EQ(Told(), "a1 b1 b1 ");
    event.Raise(2);
    EXPECT_EQ(Told(), "b2 a2 ");
    Destroy(b->object);
    host.Frame();
    event.Raise(3);
    EXPECT_EQ(Told(), "a3 ");
}

TEST_F(WorldTest, CallbacksEndWithTheirOwnerUnlessTheyAreAlwaysCalled) {
    Ref<Listener> owner = World::Create("owner")->Add<Listener>();
    int paid = 0, shown = 0;
    Callback<> pay = Always([&] { paid++; });
    Callback<> show = For(owner.Get(), [&] { shown++; });
    Destroy(owner->object);
    host.Frame();
    pay();
    show();
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(shown, 0);
}

// --- time

class Waiter : public Component {
public:
    Routine Count(int times, float pause) {
        for (int i = 0; i < times; i++) {
            story += std::to_string(i);
            co_await Seconds(pause);
        }
        story += "end";
    }
    Routine Outer() {
        inner = Count(2, 0.1f);
        co_await inner;
        story += " outer";
    }
    Routine Suicide() {
        co_await NextFrame();
        object->SetActive(false);
        story += "last words";
        co_await NextFrame();
        story += "never";
    }
    Routine WaitInVain() {
        std::string kept(100, 'x');
        co_await Until([this, kept] {
            inner.Stop();
            return kept.empty();
        });
        story += "never";
    }
    Routine inner;
    EDITOR_FIELDS(Waiter, Component)
};
COMPONENT(Waiter);

TEST_F(WorldTest, RoutinesStartAtOnceAndWaitAtLeastAFrame) {
    Ref<Waiter> waiter = World::Create("w")->Add<Waiter>();
    Routine zero = waiter->Count(2, 0);
    EXPECT_EQ(Told(), "0");
    host.Frame();
    EXPECT_EQ(Told(), "1");
    EXPECT_TRUE(zero.IsRunning());
    host.Frame();
    EXPECT_EQ(Told(), "end");
    EXPECT_FALSE(zero.IsRunning());
    zero.Stop();
}

TEST_F(WorldTest, TheNextFrameIsNeverThisOne) {
    Ref<Waiter> waiter = World::Create("w")->Add<Waiter>();
    Ref<Teller> teller = MakeTeller("t");
    teller->inFrame = [&] {
        teller->inFrame = nullptr;
        waiter->Count(1, 0);
        After(waiter.Get(), 0, [] { story += " after"; });
    };
    Told();
    host.Frame();
    EXPECT_EQ(Told(), "t! t~0");
    host.Frame();
    EXPECT_EQ(Told(), "t~end after");
}

TEST_F(WorldTest, AConditionMayEndItsRoutineAndATweenItself) {
    Ref<Waiter> waiter = World::Create("w")->Add<Waiter>();
    waiter->inner = waiter->WaitInVain();
    Tween tween;
    tween = Change(waiter, 1, [&, kept = std::string(100, 'x')](float) {
        tween.Kill();
        story += kept.substr(0, 1);
    });
    host.Run(0.1);
    EXPECT_EQ(Told(), "x");
}

TEST_F(WorldTest, ScaledWaitsStandStillAtTimeScaleZero) {
    Ref<Waiter> waiter = World::Create("w")->Add<Waiter>();
    Clock::SetTimeScale(0);
    waiter->Count(1, 0.05f);
    After(waiter.Get(), 0, [] { story += " zero"; });
    AfterReal(waiter.Get(), 0.05f, [] { story += " real"; });
    host.Run(0.2);
    EXPECT_EQ(Told(), "0 zero real");
    Clock::SetTimeScale(1);
    host.Run(0.1);
    EXPECT_EQ(Told(), "end");
}

TEST_F(WorldTest, RoutinesEndWithTheirObjectAndStoppingLeavesTheInnerOne) {
    Ref<Waiter> waiter = World::Create("w")->Add<Waiter>();
    waiter->Outer().Stop();
    host.Run(0.3);
    EXPECT_EQ(Told(), "01end");

    waiter->Count(2, 0.1f);
    waiter->object->SetActive(false);
    waiter->object->SetActive(true);
    host.Run(0.3);
    EXPECT_EQ(Told(), "0");

    Routine suicide = waiter->Suicide();
    host.Run(0.1);
    EXPECT_EQ(Told(), "last words");
    EXPECT_FALSE(suicide.IsRunning());
    EXPECT_FALSE(waiter->Count(1, 0).IsRunning());  // inactive by now
    EXPECT_EQ(Told(), "");
}

TEST_F(WorldTest, RepeatedCallsOutliveDeactivation) {
    Ref<Waiter> waiter = World::Create("w")->Add<Waiter>();
    Every(waiter.Get(), 0, 0.1f, [] { story += "."; });
    waiter->object->SetActive(false);
    host.Run(0.35);
    EXPECT_EQ(Told(), "....");
    Destroy(waiter->object);
    host.Run(0.3);
    EXPECT_EQ(Told(), "");
}

TEST_F(WorldTest, TweensEndLaterThanTheCallThatStartsThem) {
    Ref<Object> object = World::Create("o");
    int done = 0;
    Tween instant = MoveTo(object, {1, 0}, 0);
    EXPECT_EQ(object->Position().x, 0);
    instant.Then(Always([&] { done++; }));
    host.Frame();
    EXPECT_EQ(object->Position().x, 1);
    EXPECT_EQ(done, 1);

    Tween killed = MoveTo(object, {2, 0}, 1).With(Ease::Linear).Then(Always([&] { done++; }));
    host.Run(0.5);
    killed.Kill();
    host.Run(1);
    EXPECT_NEAR(object->Position().x, 1.5f, 0.02f);
    EXPECT_EQ(done, 1);

    MoveTo(object, {3, 0}, 1).Then(Always([&] { done++; }));
    KillTweens(object, true);
    EXPECT_EQ(object->Position().x, 3);
    EXPECT_EQ(done, 2);

    PunchScale(object, {0.2f, 0.2f}, 0.3f);
    host.Run(0.15);
    EXPECT_GT(object->Scale().x, 1.05f);
    host.Run(0.2);
    EXPECT_EQ(object->Scale(), (Vec2{1, 1}));
}

TEST_F(WorldTest, TweensEndSilentlyWithTheirTarget) {
    Ref<Object> object = World::Create("o");
    bool told = false;
    MoveTo(object, {1, 0}, 0.1f).Then(Always([&] { told = true; }));
    Destroy(object);
    host.Run(0.3);
    EXPECT_FALSE(told);
}

TEST_F(WorldTest, StaticValuesReturnToTheirFirstOnes) {
    static PerRun<int> waves = 3;
    static StaticEvent<int> onWave;
    Ref<Listener> listener = World::Create("l")->Add<Listener>();
    onWave.Add(listener, &Listener::Hear);
    waves += 4;
    EXPECT_EQ(waves, 7);
    PerRunBase::ResetAll();
    EXPECT_EQ(waves, 3);
    EXPECT_FALSE(onWave.HasListeners());
}

}  // namespace
