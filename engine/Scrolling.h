#pragma once

#include "engine/Event.h"
#include "engine/Layout.h"
#include "engine/Pointer.h"
#include "engine/Renderer.h"

namespace engine {

/// Shows a part of something larger that the player moves with a finger. Off, it stands still.
class ScrollView : public Control, public Surround {
public:
    enum class Way { down, across };
    /// From its beginning (0) to its end (1).
    float Place() const;
    void SetPlace(float share);
    /// Ends with the object in the middle of the view, as far as there is something to scroll.
    void ShowInMiddle(const Object& part);
    /// The offset at which an object inside would stand in the middle, for those who scroll there themselves.
    float OffsetOf(const Object& part) const;
    float Offset() const { return offset; }
    void SetOffset(float newOffset);
    Ref<Object> Content() const { return content; }

    void BeginDraw(Painter& painter) override { painter.PushClip({object->Size() * -0.5f, object->Size() * 0.5f}); }
    void EndDraw(Painter& painter) override { painter.PopClip(); }
    bool Cuts() const override { return true; }

protected:
    void OnFrame() override;
    void OnPressed(Vec2 place) override;
    void OnDragged(Vec2 place) override;
    void OnReleased(Vec2, bool) override { held = false; }
    void OnLost() override { held = false; }
    void OnWheel(float notches) override;
    bool TakesDrag(Vec2 way) const override;

private:
    float Along(Vec2 v) const { return way == Way::down ? v.y : -v.x; }
    float Range() const;  // how far it can be moved

    Ref<Object> content;
    Way way = Way::down;
    EDITOR_FIELDS(ScrollView, Control, content, way)

    float offset = 0, speed = 0, moved = 0;
    bool held = false;
    Vec2 last;
};
ENUM_NAMES(ScrollView::Way, down, across)

/// Panels beside each other, of which one stands in the middle; the player flicks from one to the next. In real time.
class SnapList : public Control, public Surround {
public:
    enum class Way { across, down };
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
    void EndDraw(Painter& painter) override { painter.PopClip(); }

protected:
    void OnCreated() override;
    void OnLateFrame() override;
    void OnPressed(Vec2 place) override;
    void OnDragged(Vec2 place) override;
    void OnReleased(Vec2, bool) override { Settle(); }
    void OnLost() override { Settle(); }
    void OnWheel(float notches) override {
        GoTo(index - static_cast<int>(notches > 0 ? std::ceil(notches) : std::floor(notches)));
    }
    bool TakesDrag(Vec2 moved) const override;

private:
    std::vector<Object*> All() const;
    float Along(Vec2 v) const { return way == Way::across ? -v.x : v.y; }
    float Step() const;  // from one panel to the next
    void Settle();
    void Swing(float seconds);
    void Arrive();
    void Place(const std::vector<Object*>& panels);

    Way way = Way::across;
    float gap = 0;
    int start = 0;
    float shrink = 1;
    bool fills = false;  // shows no room beyond its first and last panel
    float fading = 0;    // at both ends, in screen units
    Ref<Object> content, back, on;
    EDITOR_FIELDS(SnapList, Control, way, gap, start, shrink, fills, fading, content, back, on)

    int index = 0, announced = 0;
    float position = 0, speed = 0;  // in panels, and panels a second
    bool held = false, moving = false;
    Vec2 last;
    float moved = 0, movedNow = 0;  // since the finger came down, and since the last frame
    friend class SnapPanels;
};
ENUM_NAMES(SnapList::Way, across, down)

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
