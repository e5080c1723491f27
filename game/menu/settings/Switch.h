#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// A setting with two states, which it reads when it is created, and applies and keeps whenever it is moved.
class Switch : public Component {
public:
    enum class SwitchPosition { Left, Right };
    Event<SwitchPosition> OnPositionChanged;
    void SwitchClicked();

protected:
    virtual void Transition(SwitchPosition position, bool withoutAnimation);
    virtual void SetSettings() = 0;
    void Show(bool right) { Transition(right ? SwitchPosition::Right : SwitchPosition::Left, true); }
    bool IsRight() const { return switchPosition == SwitchPosition::Right; }
    void Slide(Ref<Object> what, bool right, bool withoutAnimation);

    Ref<Object> handle;
    float speed = 0.1f;       // seconds
    float localPosition = 0;  // of the handle when it is right
    Ref<Sound> switchSound;

private:
    EDITOR_FIELDS(Switch, Component, handle, speed, localPosition, switchSound)
    OPERATIONS(SwitchClicked)
    SwitchPosition switchPosition = SwitchPosition::Left;
    bool moving = false;
};

/// Coloured while it is on.
class ColorSwitch : public Switch {
protected:
    void SetSettings() override;

private:
    Ref<Image> sliderImage;
    Ref<Picture> sliderEnabled, handleEnabled;
    Ref<Image> handleImage;
    Ref<Picture> sliderDisabled, handleDisabled;
    EDITOR_FIELDS(ColorSwitch, Switch, sliderImage, sliderEnabled, handleEnabled, handleImage, sliderDisabled,
                  handleDisabled)
};

}  // namespace Zandrel
