#pragma once

#include <map>
#include <string>
#include <variant>
#include <vector>

namespace services {

/// Values under names, in one file. They stay in memory until Save, which replaces the file as a whole.
class KeyValueStore {
public:
    using Value = std::variant<int, float, bool, std::string>;

    /// Reads the file. A broken one is kept beside it, and the store begins empty.
    void Open(const std::string& path);
    void Save();

    const Value* Find(const std::string& key) const;
    template <class T>
    T Get(const std::string& key, T fallback) const {
        const Value* value = Find(key);
        const T* typed = value ? std::get_if<T>(value) : nullptr;
        return typed ? *typed : fallback;
    }
    void Set(const std::string& key, Value value) { values[key] = std::move(value); }
    void Remove(const std::string& key) { values.erase(key); }
    void Clear() { values.clear(); }
    const std::map<std::string, Value>& All() const { return values; }

private:
    std::string path;
    std::map<std::string, Value> values;
};

}  // namespace services
