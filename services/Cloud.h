#pragma once

#include "engine/Event.h"
#include "services/SharedStore.h"

namespace services {

/// The player's account, and what it keeps for him on every device. Its home is the folder that ZANDREL_CLOUD names in
/// the environment: one that is synchronised between machines makes it a real cloud. Without it, it lies beside the
/// save.
class Cloud {
public:
    /// Signs the player in; the answer comes in a later frame. Who has refused is asked again only when he wants it
    /// himself, not at every start.
    static void SignIn(bool byPlayer, engine::Callback<bool> answered);
    /// Brings both sides together; everybody hears whether that went well.
    static void Synchronise();
    static inline engine::StaticEvent<bool> onSynchronised;
    static KeyValueStore& Values();
};

/// What the game keeps on this device.
KeyValueStore& LocalStore();

}  // namespace services
