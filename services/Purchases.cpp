#include "services/Purchases.h"

#include <sstream>

#include "engine/Content.h"
#include "engine/DateTime.h"
#include "engine/Json.h"
#include "engine/PerRun.h"
#include "services/Answers.h"
#include "services/Dialog.h"
#include "services/Preferences.h"
#include "services/Settings.h"

namespace services {
namespace {

constexpr const char *kOrders = "orders", *kOrderCount = "order_count";
engine::PerRun<std::vector<Purchases::Offer>> offers;

std::vector<Purchases::Offer> ReadPrices() {
    std::vector<Purchases::Offer> all;
    std::string file = Settings::Get().storePrices + ".json";
    const engine::Value list = engine::ParseJson(engine::Content::ReadFile(file), file);
    for (const engine::Value& each : list.Find("products")->Items()) {
        Purchases::Offer offer{each.Find("id")->String(), "", each.Find("currency")->String(),
                               each.Find("price")->Number()};
        char price[32];
        std::snprintf(price, sizeof(price), "%.2f %s", offer.amount,
                      offer.currency == "EUR" ? "€" : offer.currency.c_str());
        offer.price = price;
        all.push_back(offer);
    }
    return all;
}

/// "product transaction" in each line.
std::vector<Purchases::Order> ReadOrders() {
    std::vector<Purchases::Order> all;
    std::istringstream words(Preferences::Get(kOrders));
    for (Purchases::Order order; words >> order.product >> order.transaction;) all.push_back(order);
    return all;
}
void WriteOrders(const std::vector<Purchases::Order>& all) {
    std::string text;
    for (const Purchases::Order& each : all) text += each.product + ' ' + each.transaction + '\n';
    Preferences::Set(kOrders, text);
}

Purchases::Order TakeOrder(const std::string& id) {
    int count = std::atoi(Preferences::Get(kOrderCount).c_str()) + 1;
    Preferences::Set(kOrderCount, std::to_string(count));
    Purchases::Order order{id, "order-" + std::to_string(count)};
    std::vector<Purchases::Order> all = ReadOrders();
    all.push_back(order);
    WriteOrders(all);
    return order;
}

/// A deferred order waits for somebody else's consent, which is there at the next connection.
void Decide(const std::string& id, const std::string& answer, Purchases::Order& order) {
    if (answer != "yes" && answer != "deferred") return Purchases::onFailed.Raise({id, ""}, answer);
    if (order.transaction.empty()) order = TakeOrder(id);
    (answer == "yes" ? Purchases::onPending : Purchases::onDeferred).Raise(order);
}

}  // namespace

void Purchases::Prepare(engine::Callback<const std::string&> prepared) {
    Answers::Tell("gaming-services", "ok", [prepared](const std::string& answer) { prepared(Answers::Error(answer)); });
}

void Purchases::Connect() {
    Answers::Tell("store", "ok", [](const std::string& answer) {
        if (answer != "ok") return onDisconnected.Raise(answer);
        onConnected.Raise();
    });
}

void Purchases::Fetch(const std::vector<Product>& products) {
    Answers::Tell("products", "ok", [count = static_cast<int>(products.size())](const std::string& answer) {
        if (answer != "ok") return onFetchFailed.Raise(count, answer);
        offers = ReadPrices();
        onFetched.Raise();
        for (const Order& order : ReadOrders()) onPending.Raise(order);
    });
}

const Purchases::Offer* Purchases::Find(const std::string& id) {
    auto found = std::find_if(offers->begin(), offers->end(), [&](const Offer& each) { return each.id == id; });
    return found == offers->end() ? nullptr : &*found;
}

void Purchases::Buy(const std::string& id) {
    auto order = std::make_shared<Order>();  // told twice, it is still one
    Answers::Tell("purchase", "ask", [id, order](const std::string& answer) {
        if (answer != "ask") return Decide(id, answer, *order);
        Dialog::Ask("purchase", {{"price", Find(id) ? Find(id)->price : ""}},
                    engine::Always([id, order](const std::string& pressed) { Decide(id, pressed, *order); }));
    });
}

void Purchases::Confirm(const Order& order) {
    if (Answers::Get("confirm", "ok") == "ok") {
        std::vector<Order> all = ReadOrders();
        std::erase_if(all, [&](const Order& each) { return each.transaction == order.transaction; });
        WriteOrders(all);
    }
    Answers::Tell("confirm", "ok",
                  [order](const std::string& answer) { onConfirmed.Raise(order, Answers::Error(answer)); });
}

}  // namespace services
