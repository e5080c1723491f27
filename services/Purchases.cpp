#include "services/Purchases.h"

#include <sstream>

#include "engine/Content.h"
#include "engine/DateTime.h"
#include "engine/Json.h"
#include "engine/MainThread.h"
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
    std::string file = Settings::Text("storePrices") + ".json";
    const engine::Value list = engine::ParseJson(engine::Content::ReadFile(file), file);
    for (const engine::Value& each : list.Find("products")->Items()) {
        Purchases::Offer offer{each.Find("id")->String(), "", each.Find("currency")->String(), each.Find("price")->Number()};
        char price[32];
        std::snprintf(price, sizeof(price), "%.2f %s", offer.amount, offer.currency == "EUR" ? "€" : offer.currency.c_str());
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

void Sell(const std::string& id) {
    int count = std::atoi(Preferences::Get(kOrderCount).c_str()) + 1;
    Preferences::Set(kOrderCount, std::to_string(count));
    Purchases::Order order{id, "order-" + std::to_string(count)};
    std::vector<Purchases::Order> all = ReadOrders();
    all.push_back(order);
    WriteOrders(all);
    if (Answers::Get("purchase", "ask") == "deferred") return Purchases::onDeferred.Raise(order);
    Purchases::onPending.Raise(order);
}

void Decide(const std::string& id, const std::string& answer) {
    answer == "yes" || answer == "deferred" ? Sell(id) : Purchases::onFailed.Raise({id, ""}, answer);
}

}  // namespace

void Purchases::Prepare(engine::Callback<const std::string&> prepared) {
    std::string answer = Answers::Get("gaming-services", "ok");
    if (answer != "never") engine::MainThread::Post([prepared, answer] { prepared(answer == "ok" ? "" : answer); });
}

void Purchases::Connect() {
    std::string answer = Answers::Get("store", "ok");
    if (answer == "never") return;
    engine::MainThread::Post([answer] {
        if (answer != "ok") return onDisconnected.Raise(answer);
        onConnected.Raise();
    });
}

void Purchases::Fetch(const std::vector<Product>& products) {
    std::string answer = Answers::Get("products", "ok");
    if (answer == "never") return;
    engine::MainThread::Post([answer, count = static_cast<int>(products.size())] {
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
    std::string answer = Answers::Get("purchase", "ask");
    if (answer == "never") return;
    if (answer != "ask") return engine::MainThread::Post([id, answer] { Decide(id, answer); });
    Dialog::Ask("purchase", {{"price", Find(id) ? Find(id)->price : ""}}, engine::Always([id](const std::string& pressed) { Decide(id, pressed); }));
}

void Purchases::Confirm(const Order& order) {
    std::string answer = Answers::Get("confirm", "ok");
    if (answer == "never") return;
    if (answer == "ok") {
        std::vector<Order> all = ReadOrders();
        std::erase_if(all, [&](const Order& each) { return each.transaction == order.transaction; });
        WriteOrders(all);
    }
    engine::MainThread::Post([order, answer] { onConfirmed.Raise(order, answer == "ok" ? "" : answer); });
}

}  // namespace services
