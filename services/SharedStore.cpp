#include "services/SharedStore.h"

#include <filesystem>

#include "engine/Log.h"
#include "services/FolderLock.h"

namespace services {
namespace {

bool AreEqual(const KeyValueStore::Value* a, const KeyValueStore::Value* b) { return a && b ? *a == *b : a == b; }

}  // namespace

bool SharedStore::Open(const std::string& path) {
    bool isSound = KeyValueStore::Open(path);
    agreed = All();
    return isSound;
}

bool SharedStore::Merge() {
    if (Path().empty()) return true;
    FolderLock lock(std::filesystem::path(Path()).parent_path());
    if (!lock.IsHeld()) return false;
    KeyValueStore theirs;
    if (theirs.Open(Path())) {  // a missing file doesn't mean that everything was removed
        std::map<std::string, Value> known = theirs.All();
        known.insert(agreed.begin(), agreed.end());
        for (const auto& [key, value] : known) {
            auto before = agreed.find(key);
            const Value *old = before == agreed.end() ? nullptr : &before->second, *fresh = theirs.Find(key);
            if (AreEqual(fresh, old) || !AreEqual(Find(key), old)) continue;
            fresh ? Set(key, *fresh) : Remove(key);
        }
    }
    std::string error = All() == theirs.All() ? "" : Write();
    if (!error.empty()) {
        engine::Log::Warning("What several devices share is out of reach: " + error);
        return false;
    }
    agreed = All();
    return true;
}

}  // namespace services
