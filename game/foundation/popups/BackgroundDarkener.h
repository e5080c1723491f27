#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Lays a dark veil over the background while something counts against the player.
class BackgroundDarkener : public Component {
public:
    /// For so many game seconds; 0: until it is told to stop. One that is there already isn't extended.
    static void RequestDarken(float duration) { OnDarkenRequested.Raise(duration); }
    static void RequestStopDarken() { OnStopDarkenRequested.Raise(); }

protected:
    void OnCreated() override;

private:
    static inline StaticEvent<float> OnDarkenRequested;
    static inline StaticEvent<> OnStopDarkenRequested;
    void DarkenBackground(float duration);
    void StopBackgroundDarken();
    Tween FadeTo(float alpha);

    Ref<Image> backgroundDarkener;
    EDITOR_FIELDS(BackgroundDarkener, Component, backgroundDarkener)

    Tween activeDarkenTween;
    Routine delayedStop;
    bool stoppingDarkener = false;
};

}  // namespace Zandrel
