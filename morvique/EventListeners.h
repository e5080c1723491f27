#pragma once

#include "engine/Calls.h"
#include "morvique/BaseGameEvent.h"

namespace Morvique {

/// Calls what the data says whenever its channel is invoked, as long as its object is active.
template <class E, class T>
class BaseGameEventListener : public engine::Component {
public:
    engine::Ref<E> GameEvent() const { return gameEvent; }

protected:
    void OnActivated() override {
        if (gameEvent) gameEvent->RegisterListener(this, &BaseGameEventListener::HandleEvent);
    }
    void OnDeactivated() override {
        if (gameEvent) gameEvent->UnregisterListener(this, &BaseGameEventListener::HandleEvent);
    }
    void HandleEvent(T payload) {
        if constexpr (std::is_same_v<T, int>) {
            eventResponse.Run(*object, std::to_string(payload));
        } else {
            eventResponse.Run(*object);
        }
    }

    engine::Ref<E> gameEvent;
    engine::Calls eventResponse;
};

class IntListener : public BaseGameEventListener<IntEvent, int> {
    EDITOR_FIELDS(IntListener, engine::Component, gameEvent, eventResponse)
};
class VoidListener : public BaseGameEventListener<VoidEvent, Void> {
    EDITOR_FIELDS(VoidListener, engine::Component, gameEvent, eventResponse)
};

}  // namespace Morvique
