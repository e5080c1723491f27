#pragma once

#include "engine/Label.h"
#include "game/foundation/Timer.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Closes the popup beside it when its time is up.
class TimerPopup : public Component {
public:
    void StopTimer();

protected:
    void OnStarted() override;

private:
    void ShowTime(const std::string& time);
    void OnExpired() { object->Find<UIPopup>()->Close(); }

    Ref<Timer> timer;
    Ref<Object> timerTag;
    Ref<Label> timerLabel;
    EDITOR_FIELDS(TimerPopup, Component, timer, timerTag, timerLabel)
};

/// Lets the time of a popup be heard.
class PopupTickSound : public Component {
public:
    void StopTickSound() { ticking.Stop(); }

protected:
    void OnStarted() override { ticking = Tick(); }

private:
    Routine Tick();

    Ref<Sound> tickSound;
    float tickSoundInterval = 1;
    EDITOR_FIELDS(PopupTickSound, Component, tickSound, tickSoundInterval)
    Routine ticking;
};

}  // namespace Zandrel
