#include "engine/Pointer.h"

#include <algorithm>

#include "engine/Canvas.h"
#include "engine/Clock.h"
#include "engine/Group.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/Scrolling.h"

namespace engine {

COMPONENT(Control);

namespace {

constexpr int kMouse = -1;
constexpr float kSmallestTarget = 48;  // screen units
constexpr float kDragStart = 10;       // a finger may slip so far while it taps
Ref<Object> selected;
bool hasClicked = false;  // in this frame
struct Click {
    Ref<Control> control;
    Vec2 place;
    double time = -1;
} lastClick;

Vec2 PlaceIn(const Control& control, Vec2 pixel) {
    Ref<Canvas> canvas = Canvas::Of(*control.object);
    return canvas ? canvas->PixelToLocal(pixel, *control.object) : Vec2{};
}

/// Whether no screen and no group above it keeps touches away.
bool IsOpen(const Object& object) {
    if (!object.IsActiveInHierarchy() || object.IsBeingDestroyed()) return false;
    for (const Object* above = &object; above; above = above->Parent().Get()) {
        Ref<Group> group = above->Find<Group>();
        Ref<Canvas> canvas = above->Find<Canvas>();
        if ((group && !group->TakesInput()) || (canvas && !canvas->IsEnabled())) return false;
    }
    return true;
}

bool IsPartOf(const Object& object, const Object& whole) {
    const Object* above = &object;
    while (above && above != &whole) above = above->Parent().Get();
    return above;
}

/// Whether something that isn't part of it, nor it of that, has come over it.
bool IsCovered(const Object& object, Vec2 pixel) {
    Ref<Object> upper = Pointer::ObjectAt(pixel);
    return upper && !IsPartOf(*upper, object) && !IsPartOf(object, *upper);
}

/// Whether a place lies beyond the ends of a list, where its panels can't be seen.
bool IsBeyond(const SnapList& list, Vec2 place) {
    if (list.Count() < 2) return false;
    Vec2 way = list.Panel(1)->LocalPosition() - list.Panel(0)->LocalPosition(), half = list.object->Size() * 0.5f;
    return std::abs(way.x) > std::abs(way.y) ? std::abs(place.x) > half.x : std::abs(place.y) > half.y;
}

/// The second of two quick taps is meant for what the first has met, not for what has come up in its place.
bool RepeatsClick(Vec2 pixel) {
    constexpr double kQuick = 0.3;
    return Clock::RealNow() - lastClick.time < kQuick &&
           (pixel - lastClick.place).Length() < kSmallestTarget / 2 * Renderer::UnitPixels();
}

}  // namespace

bool Control::CanBeUsed() const { return IsActiveAndEnabled() && IsOpen(*object); }

// --- what lies where

bool Pointer::IsHit(Object& object, Vec2 place) {
    Vec2 half = object.Size() * 0.5f;
    Ref<Image> image = object.Find<Image>();
    if (image && image->blocks && Bounds{-half, half}.Contains(place)) return true;
    Ref<Control> control = object.Find<Control>();
    if (!control || !control->TakesTouches()) return false;
    half = {std::max(half.x, kSmallestTarget / 2), std::max(half.y, kSmallestTarget / 2)};
    return Bounds{-half, half}.Contains(place);
}

/// The last drawn one that is hit.
Ref<Object> Pointer::FindBelow(Object& object, const Canvas& canvas, Vec2 pixel) {
    if (!object.IsActive() || !object.HasRectangle() || object.IsBeingDestroyed()) return {};
    if (object.ToWorld().Determinant() == 0) return {};  // a popup that has just opened grows from nothing
    Vec2 place = canvas.PixelToLocal(pixel, object);
    Vec2 half = object.Size() * 0.5f;
    for (Ref<Surround> surround : object.FindAll<Surround>()) {
        if (surround->Cuts() && !Bounds{-half, half}.Contains(place)) return {};
    }
    if (Ref<SnapList> list = object.Find<SnapList>(); list && IsBeyond(*list, place)) return {};
    if (Ref<Group> group = object.Find<Group>(); group && !group->TakesInput()) return {};
    std::vector<Object*> children(object.Children().begin(), object.Children().end());
    std::stable_sort(children.begin(), children.end(), [](Object* a, Object* b) { return a->Order() < b->Order(); });
    for (size_t i = children.size(); i > 0; i--) {
        if (children[i - 1]->Find<Canvas>()) continue;
        if (Ref<Object> hit = FindBelow(*children[i - 1], canvas, pixel)) return hit;
    }
    return IsHit(object, place) ? Ref<Object>(&object) : Ref<Object>();
}

Ref<Object> Pointer::ObjectAt(Vec2 pixel) {
    Vec2 picture{static_cast<float>(Renderer::Width()), static_cast<float>(Renderer::Height())};
    if (!Bounds{{}, picture}.Contains(pixel)) return {};  // a high window is empty above and below it
    std::vector<Ref<Canvas>> canvases = World::FindAll<Canvas>();
    std::stable_sort(canvases.begin(), canvases.end(), [](Ref<Canvas> a, Ref<Canvas> b) {
        auto place = [](const Canvas& c) { return std::pair(c.on == Canvas::On::screen, c.order); };
        return place(*a) < place(*b);
    });
    for (size_t i = canvases.size(); i > 0; i--) {
        Canvas& canvas = *canvases[i - 1];
        if (!IsOpen(*canvas.object)) continue;
        if (Ref<Object> hit = FindBelow(*canvas.object, canvas, pixel)) return hit;
    }
    return {};
}

// --- fingers

struct Pointer::Finger {
    int number;
    Vec2 start, place;  // pixels
    Ref<Control> control;
    bool slipped = false, taken = false, repeats = false;
};

std::vector<Pointer::Finger>& Pointer::Fingers() {
    static std::vector<Finger> fingers;
    return fingers;
}

bool Pointer::HoldsControl() { return selected && IsOpen(*selected); }

void Pointer::Press(Finger& finger, Vec2 pixel) {
    finger.start = finger.place = pixel;
    finger.repeats = RepeatsClick(pixel);
    selected = ObjectAt(pixel);
    if (!selected) return;
    Ref<Control> control = selected->FindInParents<Control>();
    if (control && !control->CanBeUsed()) {
        control->OnRefused();
        control = {};
        for (const Object* above = selected->Parent().Get(); above && !control; above = above->Parent().Get()) {
            if (Ref<Control> next = above->Find<Control>(); next && next->CanBeUsed() && next->TakesDrag({}))
                control = next;
        }
    }
    finger.control = control;
    if (control) control->OnPressed(PlaceIn(*control, pixel));
}

void Pointer::Drag(Finger& finger, Vec2 pixel) {
    if (finger.control && !finger.control->CanBeUsed()) {
        finger.control->OnLost();
        finger.control = {};
    }
    Vec2 way = pixel - finger.start;
    if (!finger.control || pixel == finger.place) return;
    finger.place = pixel;
    finger.slipped = finger.slipped || way.Length() > kDragStart * Renderer::UnitPixels();
    // It may begin in a way that nobody takes, and turn.
    for (const Object* above = finger.control->object; finger.slipped && !finger.taken && above;
         above = above->Parent().Get()) {
        Ref<Control> taker = above->Find<Control>();
        if (!taker || !taker->CanBeUsed() || !taker->TakesDrag(way)) continue;
        finger.taken = true;
        if (taker == finger.control) break;
        finger.control->OnLost();
        finger.control = taker;
        taker->OnPressed(PlaceIn(*taker, pixel));
    }
    finger.control->OnDragged(PlaceIn(*finger.control, pixel));
}

void Pointer::Release(Finger& finger) {
    Ref<Control> control = finger.control;
    if (!control) return;
    if (!control->CanBeUsed()) return control->OnLost();
    Vec2 place = PlaceIn(*control, finger.place);
    // A pressed control may be a little smaller than what was touched.
    bool inside = !finger.slipped || IsHit(*control->object, place);
    // Of two fingers that are lifted at once only one clicks: what it opens doesn't cover the other's control yet.
    bool clicks = inside && !hasClicked && !IsCovered(*control->object, finger.place) &&
                  (!finger.repeats || control == lastClick.control);
    hasClicked |= clicks;
    if (clicks) lastClick = {control, finger.place, Clock::RealNow()};
    control->OnReleased(place, clicks);
}

void Pointer::RunFrame() {
    hasClicked = false;
    static std::vector<Input::Touch> down;  // kept, so that a frame needs no memory of its own
    down = Input::Touches();
    if (Input::MouseHeld()) down.push_back({kMouse, Input::MousePlace(), Input::MousePressed()});

    std::vector<Finger>& fingers = Fingers();
    auto find = [&](int number) {
        return std::find_if(fingers.begin(), fingers.end(), [&](Finger& f) { return f.number == number; });
    };
    for (const Input::Touch& each : down) {
        auto known = find(each.finger);
        if (known != fingers.end() && !each.began) {
            Drag(*known, each.place);
        } else {
            if (known != fingers.end()) {
                Release(*known);
                fingers.erase(known);
            }
            fingers.push_back({each.finger, {}, {}, {}});
            Press(fingers.back(), each.place);
        }
    }
    for (size_t i = 0; i < fingers.size();) {
        bool isDown = std::ranges::find(down, fingers[i].number, &Input::Touch::finger) != down.end();
        if (isDown) {
            i++;
            continue;
        }
        Finger lifted = fingers[i];
        fingers.erase(fingers.begin() + static_cast<long>(i));
        Drag(lifted, lifted.number == kMouse ? Input::MousePlace() : Input::LastPlace(lifted.number));
        Release(lifted);
    }
    // The wheel moves the nearest thing that goes up and down, else what goes sideways.
    if (Input::Wheel() == 0) return;
    Ref<Object> below = ObjectAt(Input::MousePlace());
    for (Vec2 way : {Vec2{0, 1}, Vec2{1, 0}}) {
        for (Object* above = below.Get(); above; above = above->Parent().Get()) {
            Ref<Control> control = above->Find<Control>();
            if (control && control->CanBeUsed() && control->TakesDrag(way)) return control->OnWheel(Input::Wheel());
        }
    }
}

void Pointer::Clear() {
    Fingers().clear();
    selected = {};
    lastClick = {};
}

}  // namespace engine
