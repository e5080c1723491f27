#pragma once

#include <map>
#include <string>
#include <variant>

#include "engine/Event.h"

namespace services {

/// Values under names, in one file. They stay in memory until Save, which replaces the file as a whole.
class KeyValueStore {
public:
    using Value = std::variant<int, float, bool, std::string>;

    /// Reads the file. A broken one is kept as "*.broken", and the one before it counts. Without any the store begins
    /// empty. Says whether there was a sound one.
    bool Open(const std::string& path);
    /// Whenever the program or the machine ends, the file holds all of this or all of what was saved before. False if
    /// the disk didn't take it.
    bool Save();
    static inline engine::StaticEvent<> onSavingFailed;

    const Value* Find(const std::string& key) const;
    template <class T>
    T Get(const std::string& key, T fallback) const {
        const Value* value = Find(key);
        const T* typed = value ? std::get_if<T>(value) : nullptr;
        return typed ? *typed : fallback;
    }
    void Set(const std::string& key, Value value) {
        Value& kept = values[key];
        if (kept == value) return;
        kept = std::move(value);
        changes++;
    }
    void Remove(const std::string& key) { values.erase(key); }
    void Clear() { values.clear(); }
    const std::map<std::string, Value>& All() const { return values; }
    /// How often a value became another.
    int Changes() const { return changes; }

    const std::string& Path() const { return path; }

protected:
    /// Replaces the file and tells nobody. Returns what went wrong, or an empty text.
    std::string Write() const;

private:
    bool Read(const std::string& file);

    std::string path;
    std::map<std::string, Value> values;
    int changes = 0;
};

}  // namespace services
