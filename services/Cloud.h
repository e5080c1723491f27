#pragma once

#include "engine/Event.h"
#include "services/KeyValueStore.h"

namespace services {

/// The player's account, and what it keeps for him on every device. On a machine without such a service it is a second
/// file, so that a game goes through the same steps. A script decides with "answer" what it says next.
class Cloud {
public:
    /// Signs the player in; the answer comes in a later frame.
    static void SignIn(engine::Callback<bool> answered);
    /// Brings both sides together; everybody hears of it.
    static void Synchronise();
    static inline engine::StaticEvent<bool> onSynchronised;
    static KeyValueStore& Values();
};

/// What the game keeps on this device.
KeyValueStore& LocalStore();

}  // namespace services
