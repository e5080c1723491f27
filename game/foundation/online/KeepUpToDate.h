#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Raised when something that a screen shows may be another: in the same frame in which a stored value has changed or
/// the trusted date has come or gone, and every second, for what only the time changes.
class Changes : public Component {
public:
    static inline StaticEvent<> onLookAgain;

protected:
    void OnLateFrame() override;

private:
    EDITOR_FIELDS(Changes, Component)
    std::pair<int, bool> seen;  // changes of the store, and whether there is a date
    double nextLook = 0;        // in real time
};

/// Calls `show` now and whenever that may give another picture. So a screen needn't know what changes the things that
/// it shows, nor who changes them which screens are open.
template <class Screen, class C>
void KeepUpToDate(Screen* screen, void (C::*show)()) {
    (screen->*show)();
    Changes::onLookAgain.Add(screen, show);
}

}  // namespace Zandrel
