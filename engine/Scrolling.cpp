#include "engine/Scrolling.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Controls.h"

namespace engine {

COMPONENT(Scroller);
COMPONENT(ScrollView);
COMPONENT(SnapList);
COMPONENT(SnapPanels);

void Scroller::OnPressed(Vec2 place) {
    held = true;
    last = place;
    speed = moved = 0;
}

bool Scroller::TakesDrag(Vec2 step) const {
    return way == Way::down ? std::abs(step.y) >= std::abs(step.x) : std::abs(step.x) >= std::abs(step.y);
}

// --- views

namespace {
constexpr float kSlowdown = 4, kWheelStep = 70, kSlack = 60;
}  // namespace

/// What is in the content beyond the view.
float ScrollView::Range() const {
    if (!content) return 0;
    float half = Length(content->Size()) / 2, end = half;
    for (const Object* child : content->Children()) {
        if (!child->IsActive() || !child->HasRectangle()) continue;
        end = std::max(end, Length(child->Size()) / 2 - Along(child->LocalPosition()));
    }
    return std::max(0.0f, half + end - Length(object->Size()));
}

void ScrollView::SetOffset(float newOffset) {
    if (!content || newOffset == offset) return;
    float step = newOffset - offset;
    offset = newOffset;
    content->SetLocalPosition(content->LocalPosition() + Forward() * step);
}

float ScrollView::Place() const { return Range() > 0 ? Clamp01(offset / Range()) : 0; }
void ScrollView::SetPlace(float share) {
    Layout::UpdateAll();
    speed = 0;
    SetOffset(Range() * share);
}

float ScrollView::OffsetOf(const Object& part) const {
    Layout::UpdateAll();
    Vec2 place;  // where it rests: a popup that opens grows from nothing
    for (const Object* here = &part; here != object; here = here->Parent().Get()) place += here->LocalPosition();
    return std::clamp(offset - Along(place), 0.0f, Range());
}
void ScrollView::ShowInMiddle(const Object& part) {
    speed = 0;
    SetOffset(OffsetOf(part));
}

void ScrollView::OnDragged(Vec2 place) {
    float step = Follow(place);
    bool outside = offset + step < 0 || offset + step > Range();
    moved += step;
    SetOffset(std::clamp(offset + (outside ? step / 2 : step), -kSlack, Range() + kSlack));
}

void ScrollView::OnWheel(float notches) {
    speed = 0;
    SetOffset(std::clamp(offset - notches * kWheelStep, 0.0f, Range()));
}

void ScrollView::OnFrame() {
    float seconds = Clock::RealDelta();
    if (seconds <= 0) return;
    if (held) return TakeSpeed(seconds);
    float range = Range(), inside = std::clamp(offset, 0.0f, range);
    if (offset != inside) {
        speed = 0;
        float next = Lerp(offset, inside, std::min(1.0f, seconds * 12));
        SetOffset(std::abs(next - inside) < 0.5f ? inside : next);
    } else if (speed != 0) {
        SetOffset(std::clamp(offset + speed * seconds, -kSlack, range + kSlack));
        speed *= std::max(0.0f, 1 - kSlowdown * seconds);
        if (std::abs(speed) < 5) speed = 0;
    }
}

// --- lists

namespace {
constexpr float kPull = 20;      // how hard the middle pulls: a way takes a third of a second, a long one little more
constexpr float kCarry = 0.12f;  // seconds that a flick goes on before the nearest panel is chosen
constexpr float kFlick = 0.15f;  // so much of a panel is enough to go on to the next
constexpr float kNear = 0.004f;  // of a panel: it has arrived
}  // namespace

std::vector<Object*> SnapList::All() const {
    std::vector<Object*> panels;
    for (Object* child : Content()->Children()) {
        if (child->HasRectangle() && child->IsActive() && !child->IsBeingDestroyed() && !child->GetRectangle().free)
            panels.push_back(child);
    }
    return panels;
}

int SnapList::Count() const { return static_cast<int>(All().size()); }
Ref<Object> SnapList::Panel(int which) const {
    std::vector<Object*> panels = All();
    return which >= 0 && which < static_cast<int>(panels.size()) ? Ref<Object>(panels[static_cast<size_t>(which)])
                                                                 : Ref<Object>();
}

void SnapList::OnCreated() {
    Content()->Add<SnapPanels>()->list = this;
    index = announced = start;
    position = static_cast<float>(start);
    for (auto [end, step] : {std::pair(back, -1), std::pair(on, 1)}) {
        if (Ref<Button> button = end ? end->Find<Button>() : nullptr) {
            button->onClick.Add(For(this, [this, step = step] { GoOn(step); }));
        }
    }
    Layout::Changed(*object);
}

float SnapList::Step() const {
    std::vector<Object*> panels = All();
    if (panels.empty()) return 1;
    return std::max(1.0f, Length(panels.front()->Size()) + gap);
}

/// Each panel beside its neighbour, the one at `position` in the middle.
void SnapList::Place(const std::vector<Object*>& panels) {
    Vec2 room = Content()->Size();
    std::vector<float> places;
    float at = 0, middle = 0;
    std::vector<Vec2> sizes;
    for (Object* panel : panels) sizes.push_back(Layout::SizeOf(*panel, room));
    for (size_t i = 0; i < panels.size(); i++) {
        float length = Length(sizes[i]);
        if (i > 0) at += length / 2;
        places.push_back(at);
        at += length / 2 + gap;
    }
    first = 0, last = static_cast<float>(panels.size() - 1);
    float inside = std::clamp(position, first, last);
    size_t before = static_cast<size_t>(inside), next = std::min(before + 1, panels.size() - 1);
    middle = Lerp(places[before], places[next], inside - static_cast<float>(before)) + (position - inside) * Step();
    if (fills) {
        float view = Length(object->Size()), least = (view - Length(sizes.front())) / 2,
              most = std::max(least, places.back() - (view - Length(sizes.back())) / 2);
        middle = std::clamp(middle, least, most);
        first = PositionAt(least, places), last = PositionAt(most, places);
    }
    for (size_t i = 0; i < panels.size(); i++) {
        float away = places[i] - middle;
        Layout::Put(*panels[i], Forward() * -away, sizes[i]);
        if (shrink != 1)
            panels[i]->SetScale(Lerp(1.0f, shrink, std::min(1.0f, std::abs(static_cast<float>(i) - position))));
    }
}

/// With this place in the middle.
float SnapList::PositionAt(float place, const std::vector<float>& places) {
    auto next = std::upper_bound(places.begin(), places.end(), place);
    if (next == places.begin()) return 0;
    auto panel = static_cast<float>(next - places.begin());
    return next == places.end() ? panel - 1 : panel - (*next - place) / (*next - next[-1]);
}

void SnapList::GoTo(int panel) {
    index = std::clamp(panel, 0, std::max(0, Count() - 1));
    moving = moving || position != static_cast<float>(index);
}

/// As a hand moves it. At the ends of a list that fills its view some panels never come to the middle; the outermost
/// stands for them.
void SnapList::Choose(int panel) {
    auto place = static_cast<float>(panel);
    GoTo(place <= first ? 0 : place >= last ? Count() - 1 : panel);
}
void SnapList::GoOn(int steps) {
    Choose(static_cast<int>(std::lround(std::clamp(static_cast<float>(index), first, last))) + steps);
}

void SnapList::JumpTo(int panel) {
    GoTo(panel);
    start = index;  // it may not have been seen yet
    position = static_cast<float>(index);
    speed = 0;
    moving = false;
    Layout::Changed(*Content());
    if (index != announced) Arrive();
}

void SnapList::Arrive() {
    moving = false;
    speed = 0;
    int before = std::exchange(announced, index);
    onCentred.Raise(index, before);
}

Ref<Object> SnapList::Add(Ref<Object> panelTemplate, int before) {
    Ref<Object> panel = World::Instantiate(panelTemplate, Content());
    if (Ref<Object> next = before >= 0 ? Panel(before) : nullptr) panel->SetSiblingIndex(next->SiblingIndex());
    return panel;
}
void SnapList::Remove(int panel) {
    if (Ref<Object> gone = Panel(panel)) World::DestroyNow(gone);
    if (index >= Count()) JumpTo(Count() - 1);
}

void SnapList::OnPressed(Vec2 place) {
    Scroller::OnPressed(place);
    if (fills) position = std::clamp(position, first, last);  // as it is seen
    began = position;
}

void SnapList::OnDragged(Vec2 place) {
    float step = Follow(place) / Step(), next = position + step;
    moved += step;
    bool beyondAnEnd = next < first || next > last;
    position += beyondAnEnd ? step / 3 : step;
    Layout::Changed(*Content());
}

/// A notch for a panel; a trackpad tells it in small parts.
void SnapList::OnWheel(float notches) {
    turned += notches;
    float whole = std::trunc(turned);
    turned -= whole;
    if (whole != 0) GoOn(-static_cast<int>(whole));
}

void SnapList::Settle() {
    held = false;
    int nearest = static_cast<int>(std::lround(position + speed * kCarry));
    float pulled = position - began;
    if (nearest == std::lround(began) && std::abs(pulled) > kFlick) nearest += pulled > 0 ? 1 : -1;
    Choose(nearest);
}

/// A spring without overshoot draws the panel to the middle; it begins as fast as the finger was.
void SnapList::Swing(float seconds) {
    auto target = static_cast<float>(index);
    float away = position - target, push = speed + kPull * away, fade = std::exp(-kPull * seconds);
    position = target + (away + push * seconds) * fade;
    speed = (speed - kPull * push * seconds) * fade;
    bool there = std::abs(position - target) < kNear && std::abs(speed) < kPull * kNear;
    if (there) position = target;
    Layout::Changed(*Content());
    if (there) Arrive();
}

/// What leaves the list at its ends is cut off; its panels may be higher than it is.
void SnapList::BeginDraw(Painter& painter) {
    constexpr float kFar = 10000;
    Vec2 half = object->Size() * 0.5f;
    (Forward().x != 0 ? half.y : half.x) = kFar;
    painter.PushClip({-half, half}, fading);
}

void SnapList::OnLateFrame() {
    int count = Count();
    if (count > 0 && index >= count) JumpTo(count - 1);  // its panel has gone
    if (back) back->SetActive(index > 0);
    if (on) on->SetActive(index < count - 1);
    float seconds = Clock::RealDelta();
    if (seconds <= 0) return;
    if (held) {
        TakeSpeed(seconds);
    } else if (moving) {
        Swing(seconds);
    }
}

}  // namespace engine
