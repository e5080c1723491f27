#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"

namespace services {

/// The store. Here it takes no money and says so. Everything is answered in a later frame; an order that the game
/// hasn't confirmed is reported again whenever the products are fetched, also in later runs. Connecting, fetching and
/// buying have failed if nobody answers for half a minute.
class Purchases {
public:
    struct Product {
        std::string id, type;
    };
    struct Offer {
        std::string id, currency;  ///< the currency by its ISO code
        double amount = 0;
    };
    struct Order {
        std::string product, transaction;
    };

    /// Before anything else; answers with what went wrong, or an empty text.
    static void Prepare(engine::Callback<const std::string&> prepared);
    static void Connect();
    static inline engine::StaticEvent<> onConnected;
    static inline engine::StaticEvent<const std::string&> onDisconnected;

    static void Fetch(const std::vector<Product>& products);
    static inline engine::StaticEvent<> onFetched;
    static inline engine::StaticEvent<int, const std::string&> onFetchFailed;  ///< how many, and why
    static const Offer* Find(const std::string& id);

    /// With the price as the player reads it.
    static void Buy(const std::string& id, const std::string& price);
    static inline engine::StaticEvent<const Order&> onPending, onDeferred;
    static inline engine::StaticEvent<const Order&, const std::string&> onFailed;
    /// The game has given what was bought.
    static void Confirm(const Order& order);
    static inline engine::StaticEvent<const Order&, const std::string&>
        onConfirmed;  ///< with what went wrong, or empty
    /// All that were ever confirmed on this device.
    static std::vector<Order> Confirmed();
};

}  // namespace services
