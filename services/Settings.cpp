#include "services/Settings.h"

#include "engine/Content.h"
#include "engine/Json.h"

namespace services {
namespace {

const engine::Value* Find(const std::string& name) {
    static const engine::Value all = engine::ParseJson(engine::Content::ReadFile("settings.json"), "settings.json");
    const engine::Value* here = &all;
    for (size_t start = 0; here && start <= name.size();) {
        size_t end = std::min(name.find('.', start), name.size());
        here = here->Find(std::string_view(name).substr(start, end - start));
        start = end + 1;
    }
    return here;
}

}  // namespace

std::string Settings::Text(const std::string& name) {
    const engine::Value* value = Find(name);
    return value ? value->String() : "";
}

std::vector<std::string> Settings::List(const std::string& name) {
    std::vector<std::string> list;
    const engine::Value* value = Find(name);
    for (const engine::Value& each : value ? value->Items() : std::vector<engine::Value>())
        list.push_back(each.String());
    return list;
}

}  // namespace services
