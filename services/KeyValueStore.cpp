#include "services/KeyValueStore.h"

#include <fcntl.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/Json.h"
#include "engine/Log.h"

namespace services {
namespace {

// Each kind of value has a list of its own, since a file doesn't tell 2 from 2.0.
constexpr const char* kKinds[] = {"ints", "floats", "bools", "texts"};

KeyValueStore::Value ToValue(size_t kind, const engine::Value& value) {
    switch (kind) {
        case 0: return static_cast<int>(value.Int());
        case 1:
            return value.IsString() ? std::strtof(value.String().c_str(), nullptr) : static_cast<float>(value.Number());
        case 2: return value.Bool();
        default: return value.String();
    }
}
engine::Value Written(const KeyValueStore::Value& value) {
    if (const float* number = std::get_if<float>(&value)) {
        if (!std::isfinite(*number)) return std::to_string(*number);  // JSON has no number for it
        return static_cast<double>(*number);
    }
    return std::visit([](const auto& typed) { return engine::Value(typed); }, value);
}

/// True once the machine itself holds it, so that not even a power cut can take it back.
bool WriteThrough(const std::string& path, const std::string& text) {
    int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return false;
    size_t written = 0;
    while (written < text.size()) {
        ssize_t count = write(file, text.data() + written, text.size() - written);
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) break;
        written += static_cast<size_t>(count);
    }
    bool whole = written == text.size() && fsync(file) == 0;
    return close(file) == 0 && whole;
}

void SyncFolder(const std::string& path) {
    int folder = open(std::filesystem::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0) return;
    fsync(folder);
    close(folder);
}

}  // namespace

bool KeyValueStore::Open(const std::string& file) {
    path = file;
    values.clear();
    std::error_code ignored;
    if (!std::filesystem::exists(path, ignored)) return false;
    if (Read(path)) return true;
    std::filesystem::rename(path, path + ".broken", ignored);
    if (!Read(path + ".before")) return false;
    std::filesystem::create_hard_link(path + ".before", path, ignored);  // at once: the program may end before it saves
    return true;
}

bool KeyValueStore::Read(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) return false;
    std::ostringstream text;
    text << stream.rdbuf();
    try {
        engine::Value all = engine::ParseJson(text.str(), file);
        if (!all.IsMap()) throw engine::JsonError(file + " holds no values");
        for (size_t kind = 0; kind < std::size(kKinds); kind++) {
            const engine::Value* entries = all.Find(kKinds[kind]);
            if (!entries) continue;
            for (const engine::Value::Entry& entry : entries->Entries())
                values[entry.first] = ToValue(kind, entry.second);
        }
        return true;
    } catch (const engine::JsonError& error) {
        engine::Log::Warning("A store is broken: " + std::string(error.what()));
        values.clear();
        return false;
    }
}

bool KeyValueStore::Save() {
    std::string error = Write();
    if (error.empty()) return true;
    engine::Log::Error("The game can't be saved: " + error);
    onSavingFailed.Raise();
    return false;
}

std::string KeyValueStore::Write() const {
    if (path.empty()) return "";
    engine::Value all = engine::Value::Map();
    for (size_t kind = 0; kind < std::size(kKinds); kind++) {
        engine::Value entries = engine::Value::Map();
        for (auto& [key, value] : values) {
            if (value.index() == kind) entries.Entries().emplace_back(key, Written(value));
        }
        all.Set(kKinds[kind], entries);
    }
    std::string fresh = path + ".new";
    if (!WriteThrough(fresh, engine::WriteJson(all, true) + "\n")) return fresh;
    std::error_code error;
    std::filesystem::remove(path + ".before", error);
    std::filesystem::create_hard_link(path, path + ".before", error);
    std::filesystem::rename(fresh, path, error);
    if (error) return error.message();
    SyncFolder(path);
    return "";
}

const KeyValueStore::Value* KeyValueStore::Find(const std::string& key) const {
    auto found = values.find(key);
    return found == values.end() ? nullptr : &found->second;
}

}  // namespace services
