#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Group.h"
#include "engine/Input.h"
#include "engine/Scrolling.h"
#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;
using testing::ElementsAre;

namespace {

/// Screens of 1280 x 720 pixels, one for each screen unit.
struct ScreenTest : FolderTest {
    ScreenTest() {
        std::filesystem::create_directories(folder);
        std::filesystem::copy_file(std::filesystem::path(before) / "styles.json", folder + "/styles.json");
        std::filesystem::create_directories(folder + "/scenes");
        std::ofstream(folder + "/scenes/index.json") << "{}";
    }
    Ref<Object> Show(const std::string& objects) {
        Write("templates/screen", R"({ "canvas": {}, "objects": )" + objects + "}");
        Ref<Object> screen = Instantiate(Content::Template("templates/screen"));
        host.Frame();
        return screen;
    }
    /// Where a point of a screen lies in the window.
    static Vec2 Pixel(Ref<Object> object, Vec2 local = {}) { return Canvas::Of(*object)->LocalToPixel(local, *object); }
    void Tap(Vec2 pixel, int finger = 1) {
        Input::FingerDown(finger, pixel);
        host.Frame();
        Input::FingerUp(finger);
        host.Frame();
    }
    void Drag(Vec2 from, Vec2 to) {
        Input::FingerDown(1, from);
        for (int i = 0; i <= 10; i++) {
            Input::FingerMoved(1, Lerp(from, to, static_cast<float>(i) / 10));
            host.Frame();
        }
        Input::FingerUp(1);
        host.Frame();
    }
};

std::string Place(const Object& object) {
    Vec2 corner = object.Position() - object.Size() * 0.5f;
    auto number = [](float f) { return std::to_string(std::lround(f)); };
    return number(corner.x) + " " + number(corner.y) + " " + number(object.Size().x) + "x" + number(object.Size().y);
}

}  // namespace

TEST_F(ScreenTest, ObjectsStandWhereTheirPlaceSays) {
    Ref<Object> screen = Show(R"({
        "corner": { "place": { "anchor": "TR", "at": [-10, 20], "size": [100, 40] } },
        "line": { "place": { "anchor": "B", "at": [0, -8], "size": [-20, 30] } },
        "inner": { "place": { "stretch": [1, 2, 3, 4] } },
        "whole": { "in": "inner" },
        "row": { "place": { "anchor": "TL", "size": [300, 50] }, "row": { "gap": 10, "pad": 5, "align": "start" } },
        "first": { "in": "row", "place": { "size": [40, 20] } },
        "hidden": { "in": "row", "active": false, "place": { "size": [90, 20] } },
        "second": { "in": "row", "place": { "at": [3, 0], "size": [60, -10] } },
        "column": { "place": { "anchor": "TL", "size": [100, 300] }, "column": { "gap": 4 } },
        "upper": { "in": "column", "place": { "size": [0, 30] } },
        "lower": { "in": "column", "place": { "size": [50, 30] } },
        "grid": { "place": { "anchor": "TL", "size": [100, 100] }, "grid": { "columns": 2, "gap": [2, 4] } },
        "a": { "in": "grid", "place": { "size": [10, 20] } },
        "b": { "in": "grid", "place": { "size": [10, 20] } },
        "c": { "in": "grid", "place": { "size": [10, 20] } }
    })");
    const std::pair<const char*, const char*> places[] = {
        {"corner", "530 300 100x40"},          {"line", "-630 -352 1260x30"},      {"inner", "-639 -356 1276x714"},
        {"inner/whole", "-639 -356 1276x714"}, {"row/first", "-635 325 40x20"},    {"row/second", "-582 315 60x40"},
        {"column/upper", "-640 330 100x30"},   {"column/lower", "-615 296 50x30"}, {"grid/c", "-640 316 10x20"},
    };
    for (auto [name, place] : places) EXPECT_EQ(Place(*screen->FindChild(name)), place) << name;

    Ref<Object> second = screen->FindChild("row/second");
    screen->FindChild("row/hidden")->SetActive(true);
    host.Frame();
    EXPECT_EQ(Place(*second), "-482 315 60x40") << "those behind make room";
    second->SetParent(screen->FindChild("inner"), Keep::World);
    host.Frame();
    EXPECT_EQ(Place(*second), "-482 315 60x40") << "elsewhere it stays where it was";
}

TEST_F(ScreenTest, ThoseThatRemainCloseUp) {
    Ref<Object> screen = Show(R"({
        "rows": { "place": { "anchor": "TL", "size": [100, 300] }, "column": {} },
        "a": { "in": "rows", "place": { "size": [0, 30] } },
        "b": { "in": "rows", "place": { "size": [0, 30] } },
        "c": { "in": "rows", "place": { "size": [0, 30] } },
        "elsewhere": { "place": { "size": [10, 10] } },
        "holder": { "place": { "size": [200, 50] }, "row": { "align": "start" } },
        "price": { "in": "holder", "place": { "size": [10, 40] }, "row": { "fit": true } },
        "coin": { "in": "price", "place": { "size": [30, 30] } },
        "behind": { "in": "holder", "place": { "size": [10, 40] } }
    })");
    Ref<Object> last = screen->FindChild("rows/c");
    Destroy(screen->FindChild("rows/a"));
    host.Frame();
    EXPECT_EQ(Place(*last), "-640 300 100x30");
    screen->FindChild("rows/b")->SetParent(screen->FindChild("elsewhere"), Keep::Local);
    host.Frame();
    EXPECT_EQ(Place(*last), "-640 330 100x30");

    EXPECT_EQ(Place(*screen->FindChild("holder/behind")), "-70 -20 10x40");
    screen->FindChild("holder/price/coin")->SetSize({50, 30});
    EXPECT_EQ(Place(*screen->FindChild("holder/behind")), "-50 -20 10x40")
        << "what grows with its parts pushes the others";
}

TEST_F(ScreenTest, AFingerBelongsToTheUppermostControl) {
    Ref<Object> screen = Show(R"({
        "below": { "place": { "size": [200, 200] }, "button": {} },
        "panel": { "place": { "at": [80, 0], "size": [100, 200] }, "image": { "blocks": true } },
        "off": { "place": { "at": [-80, 0], "size": [50, 50] }, "button": { "enabled": false } },
        "group": { "place": { "at": [0, -80], "size": [100, 50] }, "group": { "input": false } },
        "unused": { "in": "group", "button": {} },
        "beside": { "place": { "at": [300, 0], "size": [50, 50] }, "button": {} },
        "beyond": { "place": { "at": [0, 360], "size": [50, 50] }, "button": {} },
        "grows-from-nothing": { "scale": [0, 0], "button": {} }
    })");
    int clicks = 0;
    for (const char* name : {"below", "beside", "beyond"})
        screen->FindChild(name)->Find<Button>()->onClick.Add(Always([&] { clicks++; }));
    struct {
        Vec2 pixel;
        int clicks;
        bool holds;
    } const taps[] = {{{640, 360}, 1, true}, {{720, 360}, 0, true}, {{560, 360}, 0, true}, {{640, 440}, 1, true},
                      {{640, 0}, 1, true},   {{640, -9}, 0, false}, {{100, 100}, 0, false}};
    for (auto& tap : taps) {
        clicks = 0;
        Tap(tap.pixel);
        EXPECT_EQ(clicks, tap.clicks) << tap.pixel.x << " " << tap.pixel.y;
        EXPECT_EQ(Pointer::HoldsControl(), tap.holds) << tap.pixel.x << " " << tap.pixel.y;
    }
    clicks = 0;
    Drag({640, 360}, {100, 100});
    EXPECT_EQ(clicks, 0) << "lifted elsewhere";
    Input::FingerDown(1, {640, 360});
    host.Frame();
    Input::FingerMoved(1, {100, 100});
    Input::FingerUp(1);
    host.Frame();
    EXPECT_EQ(clicks, 0) << "elsewhere within one frame";
    for (float second : {650, 940}) {
        clicks = 0;
        Input::FingerDown(1, {640, 360});
        Input::FingerDown(2, {second, 360});
        host.Frame();
        Input::FingerUp(1);
        Input::FingerUp(2);
        host.Frame();
        EXPECT_EQ(clicks, 1) << "what the first opens may cover the other";
    }
}

TEST_F(ScreenTest, WhatComesBetweenPressAndReleaseKeepsTheClick) {
    Ref<Object> screen = Show(R"({
        "button": { "place": { "size": [400, 80] }, "image": { "blocks": true }, "button": {} },
        "fade": { "active": false, "image": { "blocks": true } }
    })");
    int clicks = 0;
    screen->FindChild("button")->Find<Button>()->onClick.Add(Always([&] { clicks++; }));
    Tap({640 - 197, 360});
    EXPECT_EQ(clicks, 1) << "the edge counts, though a pressed button is smaller";
    Input::FingerDown(1, {640, 360});
    host.Frame();
    screen->FindChild("fade")->SetActive(true);
    Input::FingerUp(1);
    host.Frame();
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScreenTest, TheSecondOfTwoQuickTapsPressesNothingElse) {
    Ref<Object> screen = Show(R"({ "below": { "button": {} }, "above": { "button": {} } })");
    Ref<Object> above = screen->FindChild("above");
    int aboveClicks = 0, belowClicks = 0;
    above->Find<Button>()->onClick.Add(Always([&] { aboveClicks++; }));
    screen->FindChild("below")->Find<Button>()->onClick.Add(Always([&] { belowClicks++; }));
    Tap({640, 360});
    Tap({640, 360});
    EXPECT_EQ(aboveClicks, 2);
    above->SetActive(false);
    Tap({645, 360});
    EXPECT_EQ(belowClicks, 0) << "it has come up under the finger";
    host.Run(0.4);
    Tap({645, 360});
    EXPECT_EQ(belowClicks, 1);
}

TEST_F(ScreenTest, ScreensThatAreOffOrClosedToTouchesLetThemThrough) {
    Ref<Object> screen = Show(R"({
        "tab": { "canvas": { "order": 5 }, "group": {} },
        "page": { "in": "tab", "canvas": { "order": 6 }, "image": { "blocks": true } }
    })");
    Ref<Object> tab = screen->FindChild("tab"), page = screen->FindChild("tab/page");
    EXPECT_EQ(Pointer::ObjectAt({640, 360}), page);
    tab->Find<Group>()->SetInput(false);
    EXPECT_FALSE(Pointer::ObjectAt({640, 360}));
    tab->Find<Group>()->SetInput(true);
    Tap({640, 360});
    EXPECT_TRUE(Pointer::HoldsControl());
    tab->Find<Canvas>()->SetEnabled(false);
    EXPECT_FALSE(Pointer::ObjectAt({640, 360}));
    EXPECT_FALSE(Pointer::HoldsControl()) << "what isn't seen holds nothing";
}

TEST_F(ScreenTest, OneToggleOfAGroupIsOn) {
    Ref<Object> screen = Show(R"({
        "dots": { "toggleGroup": {}, "row": {} },
        "a": { "in": "dots", "place": { "size": [20, 20] }, "toggle": {} },
        "b": { "in": "dots", "place": { "size": [20, 20] }, "toggle": {} }
    })");
    Ref<Toggle> a = screen->FindChild("dots/a")->Find<Toggle>(), b = screen->FindChild("dots/b")->Find<Toggle>();
    EXPECT_TRUE(a->IsOn() && !b->IsOn());
    Tap(Pixel(b->object));
    EXPECT_TRUE(!a->IsOn() && b->IsOn());
    Tap(Pixel(b->object));
    EXPECT_TRUE(b->IsOn());
}

TEST_F(ScreenTest, AViewTakesOverAFingerThatMovesItsContent) {
    Ref<Object> screen = Show(R"({
        "view": { "place": { "size": [200, 100] }, "scrollView": { "content": "#rows" } },
        "rows": { "in": "view", "column": {} },
        "one": { "in": "rows", "place": { "size": [0, 90] }, "button": {} },
        "two": { "in": "rows", "place": { "size": [0, 90] } }
    })");
    int clicks = 0;
    screen->FindChild("view/rows/one")->Find<Button>()->onClick.Add(Always([&] { clicks++; }));
    Ref<ScrollView> view = screen->FindChild("view")->Find<ScrollView>();
    Drag({640, 360}, {640, 400});
    EXPECT_EQ(clicks, 0);
    EXPECT_GT(view->Offset(), 20);
    host.Run(3);
    EXPECT_LE(view->Offset(), 80) << "not beyond its end";
    view->ShowInMiddle(*screen->FindChild("view/rows/two"));
    EXPECT_EQ(view->Offset(), 80);
    EXPECT_EQ(view->Place(), 1);
    view->SetPlace(0);
    screen->SetScale({});
    view->ShowInMiddle(*screen->FindChild("view/rows/two"));
    EXPECT_EQ(view->Offset(), 80) << "a popup grows from nothing, and its list stands right from the first frame on";
}

TEST_F(ScreenTest, WritingEndsWithATouchElsewhere) {
    Ref<Object> screen = Show(R"({
        "name": { "place": { "size": [300, 60] }, "inputField": { "label": "#text" } },
        "text": { "in": "name", "label": {} }
    })");
    std::string name;
    screen->FindChild("name")->Find<InputField>()->onEnded.Add(Always([&](const std::string& text) { name = text; }));
    Tap({640, 360});
    Input::TextTyped("Ida");
    host.Frame();
    EXPECT_EQ(name, "");
    Tap({640, 600});
    EXPECT_EQ(name, "Ida");
}

TEST_F(ScreenTest, AListSnapsToItsPanels) {
    Ref<Object> screen = Show(R"({
        "list": { "place": { "size": [300, 100] }, "snapList": { "gap": 20, "start": 1 } },
        "a": { "in": "list", "place": { "size": [200, 100] } },
        "b": { "in": "list", "place": { "size": [200, 100] } },
        "c": { "in": "list", "place": { "size": [200, 100] } }
    })");
    Ref<SnapList> list = screen->FindChild("list")->Find<SnapList>();
    std::vector<int> centred;
    list->onCentred.Add(Always([&](int now, int) { centred.push_back(now); }));
    EXPECT_EQ(Place(*screen->FindChild("list/b")), "-100 -50 200x100");
    EXPECT_EQ(Place(*screen->FindChild("list/a")), "-320 -50 200x100");
    Clock::SetTimeScale(0);
    Drag({640, 360}, {560, 360});
    host.Run(1);
    EXPECT_EQ(Place(*screen->FindChild("list/c")), "-100 -50 200x100") << "also while the game stands still";
    EXPECT_THAT(centred, ElementsAre(2));
    list->GoTo(0);
    host.Frame();
    EXPECT_EQ(list->Index(), 0);
    EXPECT_THAT(centred, ElementsAre(2)) << "told when it has arrived";
    host.Run(1);
    EXPECT_THAT(centred, ElementsAre(2, 0));
    Input::MouseMoved({640, 360});
    for (int part = 0; part < 6; part++) {
        Input::WheelTurned(-0.25f);
        host.Run(1);
    }
    EXPECT_THAT(centred, ElementsAre(2, 0, 1)) << "a trackpad tells a notch in small parts";
    list->JumpTo(2);
    list->Remove(2);
    EXPECT_THAT(centred, ElementsAre(2, 0, 1, 2, 1)) << "a jump arrives at once";
    while (list->Count() > 0) list->Remove(0);
    list->GoTo(1);
    host.Frame();
    EXPECT_EQ(list->Index(), 0);
}

TEST_F(ScreenTest, AListThatSwingsBackFromItsEndIsCaughtWhereItIs) {
    Ref<Object> screen = Show(R"({
        "list": { "place": { "size": [300, 100] }, "snapList": {} },
        "a": { "in": "list", "place": { "size": [200, 100] } }, "b": { "in": "list", "place": { "size": [200, 100] } }
    })");
    Ref<Object> first = screen->FindChild("list/a");
    Drag({540, 360}, {780, 360});
    host.Frame();
    float caught = first->Position().x;
    EXPECT_GT(caught, 40);
    Input::FingerDown(1, {640, 360});
    host.Frame();
    Input::FingerMoved(1, {641, 360});
    host.Frame();
    EXPECT_NEAR(first->Position().x, caught, 5);
}

TEST_F(ScreenTest, AFullListFollowsTheFingerFromItsFirstPanelOn) {
    Ref<Object> screen = Show(R"({
        "list": { "place": { "size": [500, 100] }, "snapList": { "fills": true } },
        "a": { "in": "list", "place": { "size": [100, 100] } }, "b": { "in": "list", "place": { "size": [100, 100] } },
        "c": { "in": "list", "place": { "size": [100, 100] } }, "d": { "in": "list", "place": { "size": [100, 100] } },
        "e": { "in": "list", "place": { "size": [100, 100] } }, "f": { "in": "list", "place": { "size": [100, 100] } },
        "g": { "in": "list", "place": { "size": [100, 100] } }
    })");
    Ref<SnapList> list = screen->FindChild("list")->Find<SnapList>();
    const std::tuple<float, int, std::string> drags[] = {{-30, 3, "-350 -50 100x100"},
                                                         {-40, 6, "-450 -50 100x100"},
                                                         {30, 3, "-350 -50 100x100"},
                                                         {90, 0, "-250 -50 100x100"}};
    for (const auto& [way, index, place] : drags) {
        Drag({640, 360}, {640 + way, 360});
        host.Run(1);
        EXPECT_EQ(list->Index(), index) << way;
        EXPECT_EQ(Place(*screen->FindChild("list/a")), place) << way;
    }
}

TEST_F(ScreenTest, AListTakesAFingerThatTurnsItsWay) {
    Ref<Object> screen = Show(R"({
        "list": { "place": { "size": [300, 100] }, "snapList": {} },
        "a": { "in": "list", "place": { "size": [200, 100] }, "button": {} },
        "b": { "in": "list", "place": { "size": [200, 100] }, "button": {} }
    })");
    Input::FingerDown(1, {640, 360});
    for (Vec2 place : {Vec2{640, 360}, Vec2{640, 375}, Vec2{610, 375}, Vec2{570, 375}}) {
        Input::FingerMoved(1, place);
        host.Frame();
    }
    EXPECT_EQ(Place(*screen->FindChild("list/a")), "-140 -50 200x100");
}

TEST_F(ScreenTest, PanelsBesideTheirListAreOutOfReach) {
    Ref<Object> screen = Show(R"({
        "list": { "place": { "size": [300, 100] }, "snapList": { "gap": 20, "start": 1 } },
        "a": { "in": "list", "place": { "size": [200, 140] }, "button": {} },
        "b": { "in": "list", "place": { "size": [200, 140] }, "button": {} }
    })");
    std::string clicked;
    for (std::string name : {"a", "b"}) {
        screen->FindChild("list/" + name)->Find<Button>()->onClick.Add(Always([&clicked, name] { clicked += name; }));
    }
    Tap({450, 360});  // where the first one would be
    EXPECT_EQ(clicked, "");
    Tap({640, 300});  // panels may be higher than their list
    Tap({505, 360});
    EXPECT_EQ(clicked, "ba");
}

TEST_F(ScreenTest, AFieldTakesWhatIsTypedOrPastedAndLosesItToAHeldKey) {
    Ref<Object> object = Show(R"({ "field": { "inputField": { "limit": 6 } } })")->FindChild("field");
    Ref<InputField> field = object->Find<InputField>();
    auto type = [&](const std::string& text) {
        Input::TextTyped(text);
        host.Frame();
        return field->Text();
    };
    Tap(Pixel(object));
    EXPECT_EQ(type("über\nflüssig"), "überfl");
    field->Begin();
    EXPECT_EQ(type("n"), "n");  // another name
    field->Begin();
    Tap(Pixel(object));
    EXPECT_EQ(type("ass"), "nass");  // the same one, longer
    Input::KeyChanged(Key::Backspace, true);
    host.Frame();
    EXPECT_EQ(field->Text(), "nas");
    host.Run(1);
    EXPECT_EQ(field->Text(), "");
}

TEST_F(ScreenTest, ALinkIsWhereItsWordsStandAlsoInATextThatIsCut) {
    Ref<Object> text = Show(R"({ "text": { "place": { "size": [120, 30] }, "label": {} } })")->FindChild("text");
    Ref<Label> label = text->Find<Label>();
    label->SetText("<link=\"mail\">write</link> to us, we answer every letter");
    EXPECT_EQ(label->LinkAt(Pixel(text, {-50, 0})), "mail");
    EXPECT_EQ(label->LinkAt(Pixel(text, {40, 0})), "");
}

TEST_F(ScreenTest, LabelsStayInsideTheirBox) {
    Ref<Object> box =
        Show(R"({ "text": { "place": { "size": [200, 46] }, "label": { "lines": 4 } } })")->FindChild("text");
    Ref<Label> label = box->Find<Label>();
    for (const char* text :
         {"far more words than two lines of this box can ever hold, so that the rest of them is cut off",
          "Donaudampfschifffahrtsgesellschaftskapitän"}) {
        label->SetText("<link=\"all\">" + std::string(text) + "</link>");
        auto isText = [&](Vec2 place) { return label->LinkAt(Pixel(box, place)) == "all"; };
        EXPECT_TRUE(isText({0, 12}) && isText({0, -12})) << text;
        for (Vec2 outside : {Vec2{0, 25}, Vec2{0, -25}, Vec2{-103, 12}, Vec2{103, 12}})
            EXPECT_FALSE(isText(outside)) << text;
    }
}
