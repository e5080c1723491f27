#include "services/KeyValueStore.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/Json.h"
#include "engine/Log.h"

namespace services {
namespace {

// Each kind of value has a list of its own, since a file doesn't tell 2 from 2.0.
constexpr const char* kKinds[] = {"ints", "floats", "bools", "texts"};

KeyValueStore::Value Read(size_t kind, const engine::Value& value) {
    switch (kind) {
        case 0: return static_cast<int>(value.Int());
        case 1: return static_cast<float>(value.Number());
        case 2: return value.Bool();
        default: return value.String();
    }
}
engine::Value Written(const KeyValueStore::Value& value) {
    if (const float* number = std::get_if<float>(&value)) return static_cast<double>(*number);
    return std::visit([](const auto& typed) { return engine::Value(typed); }, value);
}

}  // namespace

void KeyValueStore::Open(const std::string& file) {
    path = file;
    values.clear();
    std::ifstream stream(path, std::ios::binary);
    if (!stream) return;
    std::ostringstream text;
    text << stream.rdbuf();
    try {
        engine::Value all = engine::ParseJson(text.str(), path);
        for (size_t kind = 0; kind < std::size(kKinds); kind++) {
            const engine::Value* entries = all.Find(kKinds[kind]);
            if (!entries) continue;
            for (const engine::Value::Entry& entry : entries->Entries()) values[entry.first] = Read(kind, entry.second);
        }
    } catch (const engine::JsonError& error) {
        engine::Log::Warning("The store is broken and begins anew: " + std::string(error.what()));
        values.clear();
        std::error_code ignored;
        std::filesystem::rename(path, path + ".broken", ignored);
    }
}

void KeyValueStore::Save() {
    if (path.empty()) return;
    engine::Value all = engine::Value::Map();
    for (size_t kind = 0; kind < std::size(kKinds); kind++) {
        engine::Value entries = engine::Value::Map();
        for (auto& [key, value] : values) {
            if (value.index() == kind) entries.Entries().emplace_back(key, Written(value));
        }
        all.Set(kKinds[kind], entries);
    }
    std::string fresh = path + ".new";
    {
        std::ofstream stream(fresh, std::ios::binary);
        stream << engine::WriteJson(all, true) << "\n";
        if (!stream.flush()) return engine::Log::Error("The game can't be saved to " + fresh);
    }
    std::error_code error;
    std::filesystem::rename(fresh, path, error);
    if (error) engine::Log::Error("The game can't be saved: " + error.message());
}

const KeyValueStore::Value* KeyValueStore::Find(const std::string& key) const {
    auto found = values.find(key);
    return found == values.end() ? nullptr : &found->second;
}

}  // namespace services
