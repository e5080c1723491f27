#pragma once

#include "engine/Image.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Pauses the round, also with the Escape key. Golden while a new multiplier waits.
class ButtonPause : public Component {
public:
    virtual void ButtonClicked();

protected:
    void OnCreated() override;
    void OnActivated() override { StartPauseButtonAnimation(); }
    void OnLateFrame() override;  // what happens in the same frame still counts
    virtual void StartPauseButtonAnimation();

private:
    void UpdateIconColor();
    float initialDelay = 0;  // seconds
    Ref<Image> icon;
    Ref<Picture> normalPauseIcon, goldPauseIcon;
    Ref<Shine> uiShinyEffect;
    EDITOR_FIELDS(ButtonPause, Component, initialDelay, icon, normalPauseIcon, goldPauseIcon, uiShinyEffect)
    OPERATIONS(ButtonClicked)
    Routine activeAnimationRoutine;
};

}  // namespace Zandrel
