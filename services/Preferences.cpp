#include "services/Preferences.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/PerRun.h"
#include "services/KeyValueStore.h"

namespace services {
namespace {

KeyValueStore& Store() {
    static KeyValueStore store;
    static engine::PerRun<bool> isOpen = false;
    if (!isOpen) store.Open(engine::App::SaveFolder().empty() ? "" : engine::App::SaveFolder() + "/preferences.json");
    isOpen = true;
    return store;
}

}  // namespace

std::string Preferences::Get(const std::string& key) { return Store().Get(key, std::string()); }

void Preferences::Set(const std::string& key, const std::string& value) {
    if (Get(key) == value) return;
    value.empty() ? Store().Remove(key) : Store().Set(key, value);
    Store().Save();
}

int Preferences::Count(const std::string& beginning) {
    const auto& all = Store().All();
    return static_cast<int>(
        std::count_if(all.begin(), all.end(), [&](const auto& each) { return each.first.starts_with(beginning); }));
}

}  // namespace services
