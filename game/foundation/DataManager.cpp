#include "game/foundation/DataManager.h"

#include <map>
#include <variant>

namespace Zandrel {
namespace {

using Type = DataManagerKeys::Type;

// For now in memory only.
PerRun<std::map<std::string, std::variant<int, float, std::string, bool>>> store;

const char* NameOf(Type type) {
    switch (type) {
        case Type::Int:
            return "int";
        case Type::Float:
            return "float";
        case Type::String:
            return "string";
        case Type::Bool:
            return "bool";
        case Type::DateTime:
            return "DateTime";
    }
    return "";
}

void CheckType(const DataManager::Key& key, Type type, const char* operation) {
    if (key.Type == type) return;
    throw KeyTypeException(std::string("[Data Manager - ") + operation + "]: Key with value " + key.Value +
                           " is not of type " + NameOf(type) + ".");
}

template <class T>
void Store(T value, const DataManager::Key& key, Type type) {
    CheckType(key, type, "Save");
    (*store)[key.Value] = value;
}
template <class T>
T Load(const DataManager::Key& key, Type type, T fallback) {
    CheckType(key, type, "Load");
    auto found = store->find(key.Value);
    if (found == store->end() || !std::holds_alternative<T>(found->second)) return fallback;
    return std::get<T>(found->second);
}

}  // namespace

void DataManager::Save(int value, const Key& key) {
    Store(value, key, Type::Int);
}
void DataManager::Save(float value, const Key& key) {
    Store(value, key, Type::Float);
}
void DataManager::Save(const std::string& value, const Key& key) {
    Store(value, key, Type::String);
}
void DataManager::Save(bool value, const Key& key) {
    Store(value, key, Type::Bool);
}

int DataManager::LoadInt(const Key& key, int fallback) {
    return Load(key, Type::Int, fallback);
}
float DataManager::LoadFloat(const Key& key, float fallback) {
    return Load(key, Type::Float, fallback);
}
std::string DataManager::LoadString(const Key& key, const std::string& fallback) {
    return Load(key, Type::String, fallback);
}
bool DataManager::LoadBool(const Key& key, bool fallback) {
    return Load(key, Type::Bool, fallback);
}

}  // namespace Zandrel
