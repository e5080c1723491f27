#pragma once

#include "engine/Event.h"
#include "engine/Layout.h"
#include "engine/Pointer.h"
#include "engine/Renderer.h"

namespace engine {

/// What a finger moves in one direction.
class Scroller : public Control, public Surround {
public:
    enum class Way { down, across };
    void EndDraw(Painter& painter) override { painter.PopClip(); }

protected:
    explicit Scroller(Way way = Way::down) : way(way) {}
    void OnPressed(Vec2 place) override;
    bool TakesDrag(Vec2 step) const override;
    /// The way in which its content goes while it is scrolled to the end.
    Vec2 Forward() const { return way == Way::down ? Vec2{0, 1} : Vec2{-1, 0}; }
    float Along(Vec2 v) const { return Dot(v, Forward()); }
    float Length(Vec2 size) const { return std::abs(Along(size)); }
    /// How far the finger has moved it to come here.
    float Follow(Vec2 place) { return Along(place - std::exchange(last, place)); }
    /// Once a frame, while it is held: `moved` is how far it has come since the last one.
    void TakeSpeed(float seconds) { speed = Lerp(speed, std::exchange(moved, 0.0f) / seconds, 0.4f); }

    float speed = 0, moved = 0;
    bool held = false;

private:
    Way way;
    Vec2 last;
    EDITOR_FIELDS(Scroller, Control, way)
};
ENUM_NAMES(Scroller::Way, down, across)

/// Shows a part of something larger that the player moves with a finger. Off, it stands still.
class ScrollView : public Scroller {
public:
    /// From its beginning (0) to its end (1).
    float Place() const;
    void SetPlace(float share);
    /// Ends with the object in the middle of the view, as far as there is something to scroll.
    void ShowInMiddle(const Object& part);
    /// The offset at which an object inside would stand in the middle, for those who scroll there themselves.
    float OffsetOf(const Object& part) const;
    float Offset() const { return offset; }
    void SetOffset(float newOffset);

    void BeginDraw(Painter& painter) override { painter.PushClip({object->Size() * -0.5f, object->Size() * 0.5f}); }
    bool Cuts() const override { return true; }

protected:
    void OnFrame() override;
    void OnDragged(Vec2 place) override;
    void OnReleased(Vec2, bool) override { held = false; }
    void OnLost() override { held = false; }
    void OnWheel(float notches) override;

private:
    float Range() const;  // how far it can be moved

    Ref<Object> content;
    EDITOR_FIELDS(ScrollView, Scroller, content)

    float offset = 0;
};

/// Panels beside each other, of which one stands in the middle; the player flicks from one to the next. In real time.
class SnapList : public Scroller {
public:
    SnapList() : Scroller(Way::across) {}
    /// The new and the last panel, at the end of every way there, also one that a call began.
    Event<int, int> onCentred;

    int Index() const { return index; }  ///< of the panel in the middle or on its way there; 0 also when there is none
    int Count() const;
    Ref<Object> Panel(int which) const;
    void GoTo(int panel);    ///< there in a moment
    void JumpTo(int panel);  ///< there at once
    /// Adds a copy of a template at the end, or before another one.
    Ref<Object> Add(Ref<Object> panelTemplate, int before = -1);
    void Remove(int panel);
    Ref<Object> Content() const { return content ? content : Ref<Object>(object); }
    float Gap() const { return gap; }

    void BeginDraw(Painter& painter) override;

protected:
    void OnCreated() override;
    void OnLateFrame() override;
    void OnPressed(Vec2 place) override;
    void OnDragged(Vec2 place) override;
    void OnReleased(Vec2, bool) override { Settle(); }
    void OnLost() override { Settle(); }
    void OnWheel(float notches) override;

private:
    std::vector<Object*> All() const;
    float Step() const;  // from one panel to the next
    static float PositionAt(float place, const std::vector<float>& places);
    void Choose(int panel);
    void GoOn(int steps);
    void Settle();
    void Swing(float seconds);
    void Arrive();
    void Place(const std::vector<Object*>& panels);

    float gap = 0;
    int start = 0;
    float shrink = 1;
    bool fills = false;  // shows no room beyond its first and last panel
    float fading = 0;    // at both ends, in screen units
    Ref<Object> content, back, on;
    EDITOR_FIELDS(SnapList, Scroller, gap, start, shrink, fills, fading, content, back, on)

    int index = 0, announced = 0;
    float position = 0;         // in panels, as all that it moves by
    float first = 0, last = 0;  // between which a hand moves it
    float began = 0;            // where it stood when the finger came down
    float turned = 0;           // of the wheel's next notch
    bool moving = false;
    friend class SnapPanels;
};

/// Hands the panels of a list to it, wherever they stand.
class SnapPanels : public Arrangement {
public:
    Ref<SnapList> list;
    void Arrange(const std::vector<Object*>& panels) override {
        if (list) list->Place(panels);
    }

private:
    EDITOR_FIELDS(SnapPanels, Arrangement)
};

}  // namespace engine
