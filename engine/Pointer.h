#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

namespace engine {

/// What can be touched on a screen. A finger belongs to the uppermost control below it from the moment it comes down,
/// until it leaves, or until one that moves its content takes it over. Places are in the space of the control's object.
class Control : public Component {
public:
    /// Enabled, there, and no group above it keeps it from being used.
    bool CanBeUsed() const;

protected:
    virtual void OnPressed(Vec2) {}
    virtual void OnDragged(Vec2) {}
    /// The finger is lifted. It has tapped the control if it `clicks`, and otherwise only let go.
    virtual void OnReleased(Vec2, bool /*clicks*/) {}
    /// The finger is gone without being lifted here.
    virtual void OnLost() {}
    /// It was pressed, but can't be used.
    virtual void OnRefused() {}
    /// Whether it takes over a finger that has begun to move this way on something inside it.
    virtual bool TakesDrag(Vec2) const { return false; }
    virtual void OnWheel(float) {}
    /// Without this it lets touches through to what lies below.
    virtual bool TakesTouches() const { return true; }

private:
    EDITOR_FIELDS(Control, Component)
    friend class Pointer;
};

/// Brings what the hands do to the controls, before everything else in a frame.
class Pointer {
public:
    /// Whether the last press met something on a screen: then the game below it hears nothing. It forgets what is no
    /// longer shown.
    static bool HoldsControl();
    /// The uppermost object under a pixel of the picture that takes touches.
    static Ref<Object> ObjectAt(Vec2 pixel);

    // --- for the frame loop
    static void RunFrame();
    static void Clear();

private:
    struct Finger;
    static std::vector<Finger>& Fingers();
    static void Press(Finger& finger, Vec2 pixel);
    static void Drag(Finger& finger, Vec2 pixel);
    static void Release(Finger& finger);
    static Ref<Object> FindBelow(Object& object, const class Canvas& canvas, Vec2 pixel);
    static bool IsHit(Object& object, Vec2 place);
};

}  // namespace engine
