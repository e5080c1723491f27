#include "services/Purchases.h"

#include <fmt/format.h>

#include <random>
#include <sstream>

#include "engine/PerRun.h"
#include "services/Answers.h"
#include "services/Dialog.h"
#include "services/Preferences.h"
#include "services/Settings.h"

namespace services {
namespace {

constexpr const char *kOpen = "orders", *kConfirmed = "confirmed-orders";
constexpr double kPatience = 30;  // seconds until the player is free again
engine::PerRun<std::vector<Purchases::Offer>> offers;

std::vector<Purchases::Offer> ReadPrices() {
    std::vector<Purchases::Offer> all;
    for (const Settings::Product& each : Settings::Get().storePrices.products) {
        all.push_back({each.id, each.currency, each.price});
    }
    return all;
}

/// "product transaction" in each line.
std::vector<Purchases::Order> ReadOrders(const char* list) {
    std::vector<Purchases::Order> all;
    std::istringstream words(Preferences::Get(list));
    for (Purchases::Order order; words >> order.product >> order.transaction;) all.push_back(order);
    return all;
}
void WriteOrders(const std::vector<Purchases::Order>& all, const char* list) {
    std::string text;
    for (const Purchases::Order& each : all) text += each.product + ' ' + each.transaction + '\n';
    Preferences::Set(list, text);
}
std::vector<Purchases::Order> Without(std::vector<Purchases::Order> all, const Purchases::Order& order) {
    std::erase_if(all, [&](const Purchases::Order& each) { return each.transaction == order.transaction; });
    return all;
}

/// Given once and never again, on whatever machine: what was paid for travels between them with the save.
std::string NewTransaction() {
    std::random_device system;
    return fmt::format("order-{:08x}{:08x}{:08x}{:08x}", system(), system(), system(), system());
}

Purchases::Order TakeOrder(const std::string& id) {
    Purchases::Order order{id, NewTransaction()};
    std::vector<Purchases::Order> all = ReadOrders(kOpen);
    all.push_back(order);
    WriteOrders(all, kOpen);
    return order;
}

/// A deferred order waits for somebody else's consent, which is there at the next connection.
void Decide(const std::string& id, const std::string& answer) {
    if (answer != "yes" && answer != "deferred") return Purchases::onFailed.Raise({id, ""}, answer);
    Purchases::Order order = TakeOrder(id);
    (answer == "yes" ? Purchases::onPending : Purchases::onDeferred).Raise(order);
}

}  // namespace

void Purchases::Prepare(engine::Callback<const std::string&> prepared) {
    Answers::Tell("gaming-services", "ok", [prepared](const std::string& answer) { prepared(Answers::Error(answer)); });
}

void Purchases::Connect() {
    Answers::TellOnce("store", "ok", kPatience, [](const std::string& answer) {
        if (answer != "ok") return onDisconnected.Raise(answer);
        onConnected.Raise();
    });
}

void Purchases::Fetch(const std::vector<Product>& products) {
    int count = static_cast<int>(products.size());
    Answers::TellOnce("products", "ok", kPatience, [count](const std::string& answer) {
        if (answer != "ok") return onFetchFailed.Raise(count, answer);
        offers = ReadPrices();
        onFetched.Raise();
        for (const Order& order : ReadOrders(kOpen)) onPending.Raise(order);
    });
}

const Purchases::Offer* Purchases::Find(const std::string& id) {
    auto found = std::find_if(offers->begin(), offers->end(), [&](const Offer& each) { return each.id == id; });
    return found == offers->end() ? nullptr : &*found;
}

void Purchases::Buy(const std::string& id, const std::string& price) {
    Answers::TellOnce("purchase", "ask", kPatience, [id, price](const std::string& answer) {
        if (answer != "ask") return Decide(id, answer);
        Dialog::Ask("purchase", {{"price", price}},
                    engine::Always([id](const std::string& pressed) { Decide(id, pressed); }));
    });
}

std::vector<Purchases::Order> Purchases::Confirmed() { return ReadOrders(kConfirmed); }

void Purchases::Confirm(const Order& order) {
    if (Answers::Get("confirm", "ok") == "ok") {
        std::vector<Order> confirmed = Without(Confirmed(), order);
        confirmed.push_back(order);
        WriteOrders(confirmed, kConfirmed);
        WriteOrders(Without(ReadOrders(kOpen), order), kOpen);
    }
    Answers::Tell("confirm", "ok",
                  [order](const std::string& answer) { onConfirmed.Raise(order, Answers::Error(answer)); });
}

}  // namespace services
