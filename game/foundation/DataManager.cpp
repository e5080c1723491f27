#include "game/foundation/DataManager.h"

#include <charconv>

#include "services/Cloud.h"

namespace Zandrel {

COMPONENT(SavefileSavingManager);

namespace {

using Type = DataManagerKeys::Type;
using services::Cloud;
using services::KeyValueStore;
using services::LocalStore;

constexpr int kKeysPerFrame = 12;
constexpr int kLoadsWithoutSaving = 3;

constexpr std::string_view NameOf(Type type) {
    constexpr std::string_view names[] = {"int", "float", "string", "bool", "DateTime"};
    return names[static_cast<size_t>(type)];
}

void CheckType(const DataManager::Key& key, Type type, const char* operation) {
    if (key.Type == type) return;
    throw KeyTypeException(std::string("[Data Manager - ") + operation + "]: Key with value " + key.Value +
                           " is not of type " + std::string(NameOf(type)) + ".");
}

void Store(KeyValueStore::Value value, const DataManager::Key& key, Type type) {
    CheckType(key, type, "Save");
    LocalStore().Set(key.Value, value);
    if (!DataManager::BlockCloudCommunication) Cloud::Values().Set(key.Value, std::move(value));
}
template <class T>
T Load(const DataManager::Key& key, Type type, T fallback) {
    CheckType(key, type, "Load");
    return LocalStore().Get(key.Value, std::move(fallback));
}

// A date is the decimal text of a word: its ticks, in UTC unless it has no zone, and its kind in the two highest bits.
constexpr int kKindShift = 62;
constexpr uint64_t kTicks = (uint64_t{1} << kKindShift) - 1;

std::string Encode(DateTime date) {
    uint64_t kind = date.GetKind() == DateTime::Kind::Utc ? 1 : date.GetKind() == DateTime::Kind::Local ? 2 : 0;
    int64_t ticks = kind == 2 ? date.ToUtc().Ticks() : date.Ticks();
    return std::to_string(static_cast<int64_t>(static_cast<uint64_t>(ticks) | kind << kKindShift));
}

/// Empty for what is none.
std::optional<DateTime> Decode(const std::string& text) {
    int64_t word = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), word);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    uint64_t kind = static_cast<uint64_t>(word) >> kKindShift;
    int64_t ticks = static_cast<int64_t>(static_cast<uint64_t>(word) & kTicks);
    if (ticks >= DateTime::Of(9999, 12, 31).Ticks()) return {};
    if (kind == 0) return DateTime(ticks);
    DateTime utc(ticks, DateTime::Kind::Utc);
    return kind == 1 ? utc : utc.ToLocal();
}

}  // namespace

// --- values

void DataManager::Save(int value, const Key& key) { Store(value, key, Type::Int); }
void DataManager::Save(float value, const Key& key) { Store(value, key, Type::Float); }
void DataManager::Save(const std::string& value, const Key& key) { Store(value, key, Type::String); }
void DataManager::Save(bool value, const Key& key) { Store(value, key, Type::Bool); }
void DataManager::Save(DateTime value, const Key& key) { Store(Encode(value), key, Type::DateTime); }

int DataManager::LoadInt(const Key& key, int fallback) { return Load(key, Type::Int, fallback); }
float DataManager::LoadFloat(const Key& key, float fallback) { return Load(key, Type::Float, fallback); }
std::string DataManager::LoadString(const Key& key, const std::string& fallback) {
    return Load(key, Type::String, fallback);
}
bool DataManager::LoadBool(const Key& key, bool fallback) { return Load(key, Type::Bool, fallback); }

DateTime DataManager::LoadDateTime(const Key& key, DateTime fallback) {
    std::string text = Load(key, Type::DateTime, std::string());
    if (std::optional<DateTime> date = Decode(text)) return *date;
    if (!text.empty()) Log::Warning("The date under " + key.Value + " is broken");
    Save(fallback, key);
    return fallback;
}

// --- save points

void DataManager::SaveSavefile() {
    if (!IsSavingAllowed) return;
    onBeforeSavingSavefile.Raise();
    LocalStore().Save();
    if (!BlockCloudCommunication) Cloud::Synchronise();
}

DataManager::Playtimes DataManager::GetPlaytimes() {
    const std::string& key = DataManagerKeys::TOTAL_PLAY_TIME.Value;
    return {LocalStore().Get(key, 0.0f), BlockCloudCommunication ? 0 : Cloud::Values().Get(key, 0.0f)};
}

void DataManager::DeleteEntireGamestate() {
    IsSavingAllowed = false;
    LocalStore().Clear();
    LocalStore().Save();
    if (!BlockCloudCommunication) {
        Cloud::Values().Clear();
        Cloud::Synchronise();
    }
    onDeleteGamestate.Raise();
}

void SavefileSavingManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Scenes::onLoaded.Add(this, &SavefileSavingManager::OnSceneLoaded);
}
void SavefileSavingManager::OnSceneLoaded(int) {
    if (++counter > kLoadsWithoutSaving) DataManager::SaveSavefile();
}
void SavefileSavingManager::OnAppPaused(bool pause) {
    if (pause) DataManager::SaveSavefile();
}
void SavefileSavingManager::OnAppQuitting() { DataManager::SaveSavefile(); }

// --- between the device and the cloud

namespace {

void MoveKey(const DataManager::Key& key, const KeyValueStore& from, KeyValueStore& to) {
    const KeyValueStore::Value* value = from.Find(key.Value);
    constexpr size_t kinds[] = {0, 1, 3, 2, 3};  // of the stored value, by the key's type
    if (value && value->index() == kinds[static_cast<size_t>(key.Type)]) to.Set(key.Value, *value);
}

Routine MoveKeys(Component& /*host*/, std::vector<DataManager::Key> keys, bool toCloud) {
    KeyValueStore &from = toCloud ? LocalStore() : Cloud::Values(), &to = toCloud ? Cloud::Values() : LocalStore();
    for (size_t i = 0; i < keys.size(); i++) {
        MoveKey(keys[i], from, to);
        if ((i + 1) % kKeysPerFrame == 0) co_await NextFrame();
    }
    if (toCloud) Cloud::Synchronise();
}

std::vector<DataManager::Key> AllThatTravelAnd(const std::vector<DataManager::Key>& more) {
    std::vector<DataManager::Key> keys = DataManagerKeys::GetAllKeysToSynchronize();
    keys.insert(keys.end(), more.begin(), more.end());
    return keys;
}

}  // namespace

/// The play time decides whose state counts, so it comes last: a copy that is interrupted begins anew.
Routine DataManager::MoveLocalToCloudState(Component& host, const std::vector<Key>& additionalKeys) {
    const Key& playTime = DataManagerKeys::TOTAL_PLAY_TIME;
    std::vector<Key> keys = AllThatTravelAnd(additionalKeys);
    std::erase_if(keys, [&](const Key& key) { return key.Value == playTime.Value; });
    keys.push_back(playTime);
    return MoveKeys(host, std::move(keys), true);
}
Routine DataManager::MoveCloudToLocalState(Component& host, const std::vector<Key>& additionalKeys) {
    return MoveKeys(host, AllThatTravelAnd(additionalKeys), false);
}

}  // namespace Zandrel
