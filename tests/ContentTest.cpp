#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ContentFaults.h"
#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class Shelf;

class Toy : public Asset {
public:
    std::string label;
    int price = 1;
    Ref<Toy> twin;
    Ref<Object> shape;
    bool loaded = false;

protected:
    void OnLoaded() override { loaded = !twin || !twin->label.empty(); }

private:
    EDITOR_FIELDS(Toy, Asset, label, price, twin, shape)
};
ASSET(Toy);

enum class Size { Small, Large };
ENUM_NAMES(Size, Small, Large)

struct Slot {
    std::string name;
    int room = 1;
    RECORD_FIELDS(Slot, name, room)
};

class Shelf : public Component {
public:
    Ref<Toy> toy;
    Ref<Shelf> below;
    Ref<Object> knob;
    Vec2 gap{1, 1};
    Size size = Size::Small;
    Slot slot;
    std::vector<Slot> slots;
    std::shared_ptr<Slot> shared;
    Calls calls;

    void Shake(int times) { shaken += times; }
    void Clean() { shaken = 0; }
    int shaken = 0;

private:
    EDITOR_FIELDS(Shelf, Component, toy, below, knob, gap, size, slot, slots, shared, calls)
    OPERATIONS(Shake, Clean)
};
COMPONENT(Shelf);

class GlassShelf : public Shelf {
public:
    std::string tint = "none";
    EDITOR_FIELDS(GlassShelf, Shelf, tint)
};
COMPONENT(GlassShelf);

using ContentTest = FolderTest;

TEST_F(ContentTest, AnExtendedTemplateKeepsWhatIsntNamed) {
    Write("templates/plain", R"({
        "shelf": { "gap": [2, 3], "size": "Large", "slot": { "name": "left", "room": 4 }, "knob": "#knob", "slots": [{}, {}] },
        "light": { "class": "Shelf" },
        "objects": { "knob": { "at": [1, 2] }, "key": { "in": "knob" }, "lock": {}, "bolt": { "in": "lock" } }
    })");
    Write("templates/fine", R"({
        "extends": "templates/plain",
        "shelf": { "class": "GlassShelf", "tint": "green", "gap": null, "slot": { "room": 5 }, "slots": [{ "name": "only" }] },
        "light": null,
        "objects": { "knob": { "tag": "Handle", "shelf": { "below": "#" } }, "lock": null }
    })");
    Ref<Object> fine = Content::Template("templates/fine");
    Ref<GlassShelf> shelf = fine->Find<GlassShelf>();
    EXPECT_EQ(fine->FindAll<Shelf>().size(), 1u);
    EXPECT_EQ(shelf->tint, "green");
    EXPECT_EQ(shelf->size, Size::Large);
    EXPECT_EQ(shelf->gap, (Vec2{1, 1}));
    EXPECT_EQ(shelf->slot.name + std::to_string(shelf->slot.room), "left5");
    EXPECT_EQ(shelf->slots.size(), 1u);
    EXPECT_EQ(fine->ChildCount(), 1);
    EXPECT_EQ(shelf->knob, fine->Child(0));
    EXPECT_EQ(shelf->knob->Tag(), "Handle");
    EXPECT_EQ(shelf->knob->LocalPosition(), (Vec2{1, 2}));
    EXPECT_EQ(shelf->knob->Find<Shelf>()->below, shelf);
    EXPECT_TRUE(shelf->knob->FindChild("key"));
    EXPECT_THAT(ContentFaults::Reported(), ElementsAre());
}

TEST_F(ContentTest, NamesMeanTheFileThatSaysThemInEachCopy) {
    Write("templates/drawer", R"({
        "shelf": { "knob": "#knob", "shared": "#wide" },
        "records": { "wide": { "room": 7 } },
        "objects": { "knob": { "shelf": { "shared": "#wide" } } }
    })");
    Write("templates/chest", R"({
        "shelf": { "knob": "#upper/knob", "below": "#lower" },
        "objects": {
            "upper": { "extends": "templates/drawer" },
            "lower": { "extends": "templates/drawer", "shelf": { "below": "#upper" } },
            "knob": {}
        }
    })");
    Ref<Object> copy = Instantiate(Content::Template("templates/chest"));
    Ref<Object> upper = copy->FindChild("upper"), lower = copy->FindChild("lower");
    EXPECT_EQ(copy->Find<Shelf>()->knob, upper->FindChild("knob"));
    EXPECT_EQ(copy->Find<Shelf>()->below, lower->Find<Shelf>());
    EXPECT_EQ(upper->Find<Shelf>()->knob, upper->FindChild("knob"));
    EXPECT_EQ(lower->Find<Shelf>()->knob, lower->FindChild("knob"));
    EXPECT_EQ(lower->Find<Shelf>()->below, upper->Find<Shelf>());
    EXPECT_EQ(upper->Find<Shelf>()->shared->room, 7);
    EXPECT_EQ(upper->Find<Shelf>()->shared, upper->FindChild("knob")->Find<Shelf>()->shared);
    EXPECT_NE(upper->Find<Shelf>()->shared, lower->Find<Shelf>()->shared);
}

TEST_F(ContentTest, AssetsAndTemplatesMayReferToEachOtherInCircles) {
    Write("catalogue/toys", R"({
        "a": { "class": "Toy", "label": "A", "price": 5, "twin": "catalogue/toys#b", "shape": "templates/toy" },
        "b": { "extends": "catalogue/toys#a", "label": "B", "price": null, "twin": "catalogue/toys#a" }
    })");
    Write("animations/plain", R"({ "label": "C" })");
    Write("templates/toy", R"({ "shelf": { "toy": "catalogue/toys#a", "below": "templates/toy" } })");
    Ref<Toy> a = Content::Find<Toy>("catalogue/toys#a");
    EXPECT_EQ(a->twin->twin, a);
    EXPECT_EQ(a->twin->label, "B");
    EXPECT_EQ(a->twin->price, 1);
    EXPECT_TRUE(a->loaded && a->twin->loaded);
    EXPECT_EQ(a->shape->Find<Shelf>()->toy, a);
    EXPECT_EQ(a->shape->Find<Shelf>()->below, a->shape->Find<Shelf>());
    EXPECT_EQ(Content::Find<Toy>("animations/plain")->label, "C");
    EXPECT_EQ(Content::FindAll(Toy::StaticClass()).size(), 2u);
}

TEST_F(ContentTest, OperationsFindTheNearestComponentOfTheirClass) {
    Write("templates/cabinet", R"json({
        "shelf": { "class": "GlassShelf" },
        "objects": {
            "door": { "shelf": { "calls": "Shelf.Shake(2)" } },
            "handle": { "in": "door" },
            "wing": { "shelf": { "enabled": false, "calls": ["GlassShelf.Shake", "GlassShelf.Clean"] } }
        }
    })json");
    Ref<Object> cabinet = Instantiate(Content::Template("templates/cabinet"));
    Ref<Shelf> glass = cabinet->Find<Shelf>(), door = cabinet->FindChild("door")->Find<Shelf>();
    Ref<Shelf> wing = cabinet->FindChild("wing")->Find<Shelf>();
    door->calls.Run(*cabinet->FindChild("door/handle"), "9");
    EXPECT_EQ(door->shaken, 2);
    door->calls.Run(*World::Create("elsewhere"));
    EXPECT_EQ(glass->shaken, 2);
    EXPECT_FALSE(wing->IsEnabled());
    wing->calls.Run(*wing->object, "3");
    EXPECT_EQ(glass->shaken, 0);
    EXPECT_EQ(wing->calls.Print(), "GlassShelf.Shake, GlassShelf.Clean");
}

TEST_F(ContentTest, EachFaultIsOneLineThatNamesItsPlace) {
    struct {
        std::string text, line;
    } cases[] = {
        {R"("shelf": { "gap": "wide" })", R"(templates/t.json:2: t.Shelf.gap: "wide" should be a point [x, y])"},
        {R"("shelf": { "gap": [0,8, 1.2] })", "templates/t.json:2: t.Shelf.gap: [0,8,1.2] should be a point [x, y]"},
        {R"("shelf": { "gap": 1e99 })", "templates/t.json:2: t.Shelf.gap: 1e+99 should be a point [x, y]"},
        {R"("shelf": { "size": "Huge" })", R"(templates/t.json:2: t.Shelf.size: "Huge" should be one of Small, Large)"},
        {R"("shelf": { "slots": [{ "room": 1.5 }] })",
         "templates/t.json:2: t.Shelf.slots.room: 1.5 should be a whole number"},
        {R"("shelf": { "knob": "#nob" })",
         R"(templates/t.json:2: t.Shelf.knob: "#nob" should be the name of an object in this tree)"},
        {R"("shelf": { "below": "#plain" }, "objects": { "plain": {} })",
         R"(templates/t.json:2: t.Shelf.below: "#plain" should be a Shelf)"},
        {R"("shelf": { "toy": "catalogue/none" })",
         R"(templates/t.json:2: t.Shelf.toy: "catalogue/none" should be the path of something that exists)"},
        {R"("shelf": { "calls": "Shake" })",
         R"x(templates/t.json:2: t.Shelf.calls: "Shake" should be "Class.Operation" or "Class.Operation(argument)")x"},
        {R"("shelf": { "slot": 5 })", "templates/t.json:2: t.Shelf.slot: 5 should be a record"},
        {R"("shelf": { "calls": "Shelf.Dance" })",
         R"(templates/t.json:2: t.Shelf.calls: "Shelf.Dance" should be an operation of Shelf)"},
        {R"("shelf": { "colour": 1 })",
         "templates/t.json:2: t.Shelf: there is no colour, only toy, below, knob, gap, size, slot, slots, shared, "
         "calls"},
        {R"("shelf": { "slot": { "door": 1 } })",
         "templates/t.json:2: t.Shelf.slot: there is no door, only name, room"},
        {R"("shlef": {})", "templates/t.json:2: the program has no Shlef"},
        {R"("toy": {})", "templates/t.json:2: t: {} should be a component of a class that can stand by itself"},
        {R"("shelf": true)", "templates/t.json:2: shelf is neither a component nor a word with a meaning"},
        {R"("extends": "templates/base", "shelf": 5)",
         "templates/t.json:2: shelf is neither a component nor a word with a meaning"},
        {R"("shelf": null)", "templates/t.json:2: there is no component shelf to take away"},
        {R"("extends": "templates/base", "Shelf": {})", "templates/t.json:2: t has a Shelf already"},
        {R"("objects": { "door": 5 })", "templates/t.json:2: door should be an object"},
        {R"("objects": { "door": null })", "templates/t.json:2: there is no object door to take away"},
        {R"("objects": { "door": { "in": "wall" } })", "templates/t.json:2: door can't stand in wall"},
        {R"("objects": { "a": { "in": "b" }, "b": { "in": "a" } })", "templates/t.json:2: b can't stand in a"},
        {R"("extends": "templates/none")", "templates/t.json:2: there is no templates/none to extend"},
        {R"("extends": "templates/t")", "templates/t.json:2: extends itself"},
        {R"("objects": { "a": { "extends": "templates/t" }, "b": { "extends": "templates/t" } })",
         "templates/t.json:2: extends itself"},
        {R"("shelf": { "slot": { "extends": "templates/t" } })", "templates/t.json:2: extends itself"},
        {R"("active": "no")", R"(templates/t.json:2: t.active: "no" should be true or false)"},
        {R"("layer": "front")", R"(templates/t.json:2: t.layer: "front" should be one of Back, Front)"},
        {R"("place": { "anchor": "X" })",
         R"(templates/t.json:2: t.place.anchor: "X" should be one of TL, T, TR, L, C, R, BL, B, BR)"},
        {R"("tag": "a", "tag": "b")", R"(templates/t.json:2: "tag" stands here twice)"},
    };
    Write("templates/base", R"({ "shelf": {} })");
    Write("scenes/index", R"({ "layers": ["Back", "Front"] })");
    for (auto& [text, line] : cases) {
        Content::Clear();
        Write("templates/t", "{\n" + text + "\n}");
        EXPECT_THAT(Content::Check(), testing::Contains(line)) << text;
        EXPECT_LE(ContentFaults::Reported().size(), 2u) << text;
    }
}

TEST_F(ContentTest, SomethingStandsInForAMissingTemplate) {
    Write("templates/missing", R"({ "tag": "StandIn" })");
    Write("templates/t", R"({ "shelf": { "knob": "templates/none", "below": "templates/none" } })");
    Ref<Shelf> shelf = Content::Template("templates/t")->Find<Shelf>();
    EXPECT_EQ(shelf->knob->Tag(), "StandIn");
    EXPECT_FALSE(shelf->below);
    EXPECT_EQ(Content::Template("templates/other")->Tag(), "StandIn");
    EXPECT_EQ(ContentFaults::Reported().size(), 3u);
}

TEST_F(ContentTest, PacksLoadBesideTheGameAndStayWhileTheyAreHeld) {
    Write("templates/weapon", R"({ "shelf": { "size": "Large" } })");
    Write("weapons/bow", R"({ "extends": "templates/weapon" })");
    PackPath bow{"weapons/bow"};
    int completed = 0;
    auto count = [&] { return Always([&](const Pack& pack) { completed += pack.Result() ? 1 : 100; }); };

    auto first = Packs::Load(bow, count()), second = Packs::Load(bow, count());
    EXPECT_EQ(first->GetStatus(), Pack::Status::Loading);
    EXPECT_EQ(completed, 0);
    host.Frame();
    EXPECT_EQ(completed, 2);
    EXPECT_EQ(Instantiate(first->Result())->Find<Shelf>()->size, Size::Large);
    EXPECT_THAT(Packs::Loaded(), ElementsAre("weapons/bow"));
    Packs::Load(bow, count());
    EXPECT_EQ(completed, 3);

    Ref<Object> result = first->Result();
    first = nullptr;
    EXPECT_TRUE(result);
    second = nullptr;
    EXPECT_FALSE(result);
    EXPECT_THAT(Packs::Loaded(), ElementsAre());
    Packs::Load(bow, count());  // nobody waits for it
    host.Frame();
    EXPECT_EQ(completed, 3);
}

TEST_F(ContentTest, APackThatFailsSaysWhyAndCanBeTriedAgain) {
    Write("weapons/bow", "{}");
    Packs::FailNext("weapons/bow", 1);
    std::shared_ptr<const Pack> again;
    auto pack = Packs::Load({"weapons/bow"}, Always([&](const Pack&) { again = Packs::Load({"weapons/bow"}); }));
    auto none = Packs::Load({"weapons/none"});
    host.Frame();
    for (auto& failed : {pack, none}) {
        EXPECT_EQ(failed->GetStatus(), Pack::Status::Failed);
        EXPECT_FALSE(failed->Result());
        EXPECT_EQ(failed->Errors().size(), 2u);
    }
    EXPECT_EQ(pack->Errors()[1].type, "TestError");
    EXPECT_EQ(none->Errors()[0].pack, "weapons/none");
    host.Frame();
    EXPECT_EQ(again->GetStatus(), Pack::Status::Succeeded);
}

TEST_F(ContentTest, ScenesLiveAndWhatIsPersistentSurvivesThem) {
    Write("scenes/index", R"({ "scenes": ["First", "Second"] })");
    Write("scenes/First",
          R"({ "objects": { "cupboard": { "shelf": {} }, "heirloom": { "persistent": true, "shelf": {} } } })");
    Write("scenes/Second", R"({ "objects": { "wall": {} } })");
    Scenes::Load("First");
    host.Frame();
    EXPECT_EQ(World::FindAll<Shelf>().size(), 2u);
    Scenes::Load("Second");
    host.Frame();
    ASSERT_EQ(World::FindAll<Shelf>().size(), 1u);
    EXPECT_EQ(World::Find<Shelf>()->object->Name(), "heirloom");
    EXPECT_TRUE(World::Top()->FindChild("wall"));
}

}  // namespace
