#pragma once

#include "engine/Calls.h"
#include "engine/Event.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Pointer.h"

namespace engine {

/// Calls when it is tapped. Off, it is grey, shakes its head and does nothing.
class Button : public Control {
public:
    Event<> onClick;
    Ref<Picture> pressed;  ///< its face below a finger, if another one
    /// What a tap does.
    void Click();

protected:
    void OnCreated() override { ShowState(); }
    void OnActivated() override { ShowState(); }
    void OnDeactivated() override;
    void OnPressed(Vec2) override;
    void OnReleased(Vec2 place, bool clicks) override;
    void OnLost() override { ShowPressed(false); }
    void OnRefused() override;

private:
    void ShowState();
    void ShowPressed(bool on);

    Calls click;
    EDITOR_FIELDS(Button, Control, click, pressed)

    Ref<Picture> released;
    bool down = false;
};

/// Is on or off.
class Toggle : public Control {
public:
    Event<bool> onChanged;
    bool IsOn() const { return on; }
    void SetOn(bool newOn) { Set(newOn, true); }
    /// Nobody hears of it.
    void SetOnSilently(bool newOn) { Set(newOn, false); }

protected:
    void OnCreated() override { Show(); }
    void OnReleased(Vec2, bool clicks) override;

private:
    void Set(bool newOn, bool tell);
    void Show();

    bool on = true;
    Ref<Object> shown;
    Calls changed;
    EDITOR_FIELDS(Toggle, Control, on, shown, changed)
};

/// One of the toggles below it is on.
class ToggleGroup : public Component {
    EDITOR_FIELDS(ToggleGroup, Component)
};

/// A value between two ends, shown as the share of an image, and moved by its handle if it has one.
class Slider : public Control {
public:
    Event<float> onChanged;
    float Value() const { return value; }
    float Max() const { return max; }
    void SetValue(float newValue) { Set(newValue, true); }
    void SetValueSilently(float newValue) { Set(newValue, false); }
    void SetRange(float newMin, float newMax);
    void SetMax(float newMax) { SetRange(min, newMax); }

protected:
    void OnCreated() override;
    void OnLateFrame() override { ShowHandle(); }
    void OnPressed(Vec2 place) override { OnDragged(place); }
    void OnDragged(Vec2 place) override;
    bool TakesTouches() const override { return static_cast<bool>(handle); }
    bool TakesDrag(Vec2 way) const override { return handle && std::abs(way.x) > std::abs(way.y); }

private:
    void Set(float newValue, bool tell);
    void Show();
    void ShowHandle();
    float Share() const { return max > min ? Clamp01((value - min) / (max - min)) : 0; }

    float min = 0, max = 1;
    bool whole = false;
    float value = 0;
    Ref<Object> track;
    Ref<Image> fill;
    Ref<Object> handle;
    Calls changed;
    EDITOR_FIELDS(Slider, Control, min, max, whole, value, track, fill, handle, changed)
};

/// A line of text that the player writes.
class InputField : public Control {
public:
    Event<const std::string&> onEnded;
    const std::string& Text() const { return written; }
    void SetText(const std::string& text);
    /// To write something else: the first letter replaces what is there, unless the player taps into it.
    void Begin() { writing = isChosen = true; }

protected:
    void OnCreated() override { Show(); }
    void OnFrame() override;
    void OnDeactivated() override { End(); }
    void OnReleased(Vec2, bool clicks) override;

private:
    bool Erases();
    void End();
    void Show();

    Ref<Label> label;
    Ref<Object> hint;
    int limit = 0;
    Calls ended;
    EDITOR_FIELDS(InputField, Control, label, hint, limit, ended)
    std::string written;
    bool writing = false, isChosen = false;
    double nextErase = 0;
};

}  // namespace engine
